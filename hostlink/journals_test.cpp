#include "hostlink/journals.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <system_error>

using namespace hostlink;

// Installed clients have such files: what one version writes, the next one has to read.
TEST(Journals, FilesKeepTheirLayout) {
  const Key key{1, 2, 3, 4, 5, 6, 7, 8};
  const Transaction sale{2, 56, 0x01020304, "00001234", "PDV00001"};
  const std::string packed = std::string("\2\0\x38\0\4\3\2\1", 8) + "00001234PDV00001";

  auto undo = Pack(key, Undo{sale, "data"});
  EXPECT_EQ(undo.size(), 2u + 40 + 2 + 4);
  EXPECT_EQ(undo.substr(0, 2) + undo.substr(42), std::string("\x28\0\4\0data", 8));
  EXPECT_EQ(Open(key, undo.substr(2, 40)), packed);

  Ring ring{0x0A0B0C0D, 7, {}};
  ring.slots[1] = {Slot::Told, 6, 0x11111111, 0x22222222, "0123456789ABCDEF", {sale, sale}, "data"};
  auto file = Pack(key, ring);
  EXPECT_EQ(file.size(), 20828u);
  EXPECT_EQ(Number(file.substr(0, 2)), 20824u);
  auto data = Open(key, file.substr(2, 20824)).value();
  EXPECT_EQ(data.substr(0, 8), std::string("\x0D\x0C\x0B\x0A\7\0\0\0", 8));
  auto slot = data.substr(8 + 1040, 1040);
  EXPECT_EQ(slot.substr(0, 16), std::string("\2\2\4\0\6\0\0\0\x11\x11\x11\x11\x22\x22\x22\x22", 16));
  EXPECT_EQ(slot.substr(16, 64), "0123456789ABCDEF" + packed + packed);
  EXPECT_EQ(slot.substr(224, 5), std::string("data\0", 5));

  auto decision = Pack(key, Decision{false, "0123456789ABCDEF", {sale}, "data"});
  EXPECT_EQ(Open(key, decision.substr(2)), std::string("\2\1\4\0", 4) + "0123456789ABCDEF" + packed + "data");

  Undo undoBack;
  Ring ringBack;
  Decision decisionBack;
  EXPECT_TRUE(Unpack(key, undo, undoBack) && Unpack(key, file, ringBack) && Unpack(key, decision, decisionBack));
  EXPECT_EQ(undoBack.transaction, sale);
  EXPECT_EQ(undoBack.data, "data");
  EXPECT_EQ(Open(key, Pack(key, ringBack).substr(2, 20824)), data);
  EXPECT_EQ(decisionBack.transactions, std::vector{sale});
  EXPECT_FALSE(decisionBack.confirm);
  EXPECT_TRUE(Unpack(key, undo.substr(0, 42), undoBack)) << "an undo counts without its data as well";
  for (std::size_t size = 0; size < 42; ++size) EXPECT_FALSE(Unpack(key, undo.substr(0, size), undoBack)) << size;
  EXPECT_FALSE(Unpack(key, undo, ringBack) || Unpack(key, undo, decisionBack) || Unpack(key, decision, undoBack));
}

TEST(Journals, ReferenceNamesItsRecordAlone) {
  Ring ring;
  ring.slots[3] = {Slot::Told, 1, 2, 0, {}, {{0, 56, 65000001, "00001234", "PDV00001"}}, {}};
  auto other = ring.slots[3];
  ++other.counter;
  ring.slots[3].digits = DigitsOf(ring.slots[3]);
  auto reference = ReferenceOf(3, ring.slots[3].digits);
  EXPECT_EQ(reference.size(), 18u);
  EXPECT_EQ(SlotOf(ring, reference), 3);
  const std::string wrong[] = {"", "03", "04" + reference.substr(2), ReferenceOf(3, DigitsOf(other))};
  for (auto& name : wrong) EXPECT_EQ(SlotOf(ring, name), -1) << name;
}

TEST(SystemDisk, KeepsWhatTheMemoryDiskKeeps) {
  auto folder = std::filesystem::temp_directory_path() / ("disk" + std::to_string(getpid()));
  std::filesystem::create_directory(folder);
  auto name = folder.string() + "/";
  SystemDisk disk;
  EXPECT_FALSE(disk.Read(name + "a"));
  Store(disk, name + "a", std::string(100000, 'x'));
  Store(disk, name + "a", std::string("y\0z", 3));
  EXPECT_EQ(disk.Read(name + "a"), std::string("y\0z", 3));
  disk.Rename(name + "a", name + "b");
  disk.Delete(name + "a");
  disk.SyncFolder(name);
  auto files = disk.Files(name);
  EXPECT_EQ(std::ranges::count(files, "b"), 1);
  EXPECT_EQ(files.size(), 3u);  // with "." and ".."
  EXPECT_THROW(disk.Rename(name + "a", name + "c"), std::system_error);
  EXPECT_THROW(disk.Write(name + "none/a", ""), std::system_error);
  EXPECT_THROW(disk.Read(name), std::system_error);
  EXPECT_THROW(disk.Files(name + "none"), std::system_error);
  std::filesystem::remove_all(folder);
}
