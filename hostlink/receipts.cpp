#include "hostlink/receipts.h"

#include "hostlink/field_store.h"
#include "hostlink/fields.h"
#include "hostlink/settings.h"
#include "hostlink/trail.h"
#include "platform/base/base.h"

namespace hostlink {

static const char kLast[] = "_reimtkt.bin", kBefore[] = "_reimtqt.bin";
constexpr std::size_t kReference = 18, kMostText = 60000;

void Receipts::NewRequest() {
  NewMessage();
  forRefusals = false;
  keptReference_.clear();
}
void Receipts::NewMessage() {
  copies = settings.receiptCopies;
  responseCode = 255;
}

// ---- the lines of an answer

static void PutPins(Receipts::Lines& copy) {
  static const std::string kPlace = "%PIN%";
  unsigned number = 0;
  for (auto& line : copy)
    for (std::size_t at = 0; (at = line.find(kPlace, at)) != line.npos;) {
      auto pin = fields.Text(KALVOR_PINS_VENDIDOS).empty() ? fields.Text(KALVOR_PIN_DO_CUPOM)
                                                           : fields.Text(KALVOR_PINS_VENDIDOS, number);
      line.replace(at, kPlace.size(), pin);
      at += pin.size();
      ++number;
    }
}

Receipts::Lines Receipts::Current(bool withPins) const {
  if (!fields.Success() && !forRefusals) return {};
  Lines first, second, all;
  auto count = fields.Number(KALVOR_QTD_SERVICO_I), lengthOfFirst = fields.Number(KALVOR_LINHAS_PRIMEIRA_VIA);
  for (unsigned i = 0; i < count && i < fields.Count(KALVOR_CUPOM); ++i)
    (lengthOfFirst == 0 || i < lengthOfFirst ? first : second).push_back(fields.Text(KALVOR_CUPOM, i));
  if (withPins) PutPins(first), PutPins(second);
  if (first.empty()) return {};

  int wanted = copies == 0 ? second.empty() ? 1 : 2 : copies;
  for (int copy = 0; copy < wanted; ++copy) {
    auto& lines = copy == 0 || second.empty() ? first : second;
    all.insert(all.end(), lines.begin(), lines.end());
  }
  return all;
}

// ---- the stored ones

static std::string Packed(const std::string& reference, const Receipts::Lines& lines) {
  std::string text = reference;
  text.resize(kReference, ' ');
  for (auto& line : lines) {
    if (text.size() + line.size() >= kMostText) {
      Audit(Trail::PosFiles, "receipt cut for the reprint");
      break;
    }
    text += line + '\n';
  }
  auto block = Seal(settings.fileKey, text);
  return Bytes(block.size(), 2) + block;
}
static std::optional<std::string> ReadStored(Disk& disk, const char* name) {
  auto file = disk.Read(PathForWriting(name));
  if (!file || file->size() < 2 || Number(file->substr(0, 2)) != file->size() - 2) return {};
  auto text = Open(settings.fileKey, file->substr(2));
  return text && text->size() >= kReference ? text : std::nullopt;
}

void Receipts::Store(const std::string& reference) {
  auto lines = Current(false);
  if (lines.empty()) return;
  auto last = PathForWriting(kLast), before = PathForWriting(kBefore);
  auto old = ReadStored(disk_, kLast);
  bool ofThisRequest = old && !keptReference_.empty() && old->starts_with(keptReference_);
  // The old one goes first: when there is no room for this one, the receipt of another sale would be printed again. Nor
  // does an older one come back in the place of one that had no room.
  old && !ofThisRequest ? disk_.Rename(last, before) : disk_.Delete(ofThisRequest ? last : before);
  // It is wanted after a power cut above all: the POS was just printing it.
  hostlink::Store(disk_, last, Packed(reference, lines));
  keptReference_ = reference;
}
void Receipts::Undone(const std::string& reference) {
  auto last = PathForWriting(kLast), before = PathForWriting(kBefore);
  auto isIn = [&](const char* name) {
    auto text = ReadStored(disk_, name);
    return text && !reference.empty() && text->starts_with(reference);
  };
  if (isIn(kBefore)) return disk_.Delete(before);  // or it would come back when the last one is undone as well
  if (!isIn(kLast)) return;
  disk_.Read(before) ? disk_.Rename(before, last) : disk_.Delete(last);
}

std::optional<Receipts::Lines> Receipts::Last() const {
  auto text = ReadStored(disk_, kLast);
  if (!text) return {};
  Lines lines;
  for (std::size_t from = kReference, end; (end = text->find('\n', from)) != text->npos; from = end + 1)
    lines.push_back(text->substr(from, end - from));
  return lines;
}

}  // namespace hostlink
