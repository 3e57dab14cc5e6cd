#include "client/http/http_server.h"

#include <netinet/tcp.h>

#include <mutex>
#include <thread>

#include "client/base_form.h"
#include "client/config.h"
#include "client/http/http_caller.h"
#include "client/http/http_exchange.h"
#include "hostlink/pos_lines.h"

namespace client {

using namespace std::chrono_literals;

constexpr auto kNoPage = "<html><head><title>Error</title></head><body><h1>ERRO 1</h1></body></html>";
constexpr auto kHtml = "text/html; charset=windows-1252";

// "HTTP://LOJA.LOCAL:8080" of "http://loja.local:8080/caixa?x=1". Browsers leave out the usual port.
static std::string OriginOf(const std::string& address) {
  auto host = address.find("://");
  if (host == address.npos) return address;
  auto origin = UpperCase(address.substr(0, address.find('/', host + 3)));
  std::string_view usual = origin.starts_with("HTTPS:") ? ":443" : ":80";
  if (origin.ends_with(usual)) origin.resize(origin.size() - usual.size());
  return origin;
}
static std::vector<std::string> Origins(const std::string& setting) {
  auto origins = Separa(setting, ";");
  for (auto& origin : origins) origin = OriginOf(UpperCase(Trim(origin)));
  return origins;
}

namespace {
struct Call {  // one connection, on the thread that serves it
  HttpCaller caller;
  std::unique_lock<std::timed_mutex> turn = {};
  std::optional<HttpExchange> answered = {};
};
thread_local Call* call = nullptr;
}  // namespace

struct HttpServer::Intake : httplib::Server {
  Intake(int port, const std::string& origins) : allowed(Origins(origins)) {
    new_task_queue = [] { return new httplib::ThreadPool(16); };
    set_socket_options([](socket_t socket) {  // and no other program may listen on the same port
      int yes = 1;
      setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
      // Browsers connect in advance. Who says nothing gets no thread: a sale may need it.
      int seconds = 60;
      setsockopt(socket, IPPROTO_TCP, TCP_DEFER_ACCEPT, &seconds, sizeof seconds);
    });
    set_pre_routing_handler([this](auto& request, auto& response) {
      Serve(request, response);
      return HandlerResponse::Handled;
    });
    if (port > 0 && !bind_to_port("127.0.0.1", port)) throw std::runtime_error("the port is taken");
    if (port <= 0) bind_to_any_port("127.0.0.1");
    ::listen(svr_sock_, SOMAXCONN);  // the library lets five wait
    thread = std::thread([this] {
      listen_after_bind();
      ended = true;
    });
  }
  ~Intake() override {  // pages that are due still go out
    stops = true;
    while (!is_running() && !ended) std::this_thread::yield();  // a server that only begins does not stop
    stop();
    thread.join();
  }

  // One request for each connection: the body of one that is refused would be read as the next, without its Origin.
  bool process_and_close_socket(socket_t socket) override {
    Call own{HttpCaller(socket)};
    call = &own;
    bool closed = false;
    bool served = process_request(own.caller, true, closed, [](auto& request) { request.ranges.clear(); });
    call = nullptr;
    // An answer that does not reach the POS stays where it is: the program takes it back with the next sale. A POS that
    // hangs may have it and never read it. One that has, and holds the line all the same, still says its CNF.
    bool read = own.caller.End([&] { return !own.answered || stops || waiting > 0; });
    if (read && own.answered) own.answered->Delivered();
    return served;
  }

  bool IsAllowed(const std::string& origin) const { return !origin.empty() && std::ranges::count(allowed, origin) > 0; }

  // A page of another site that is open on this machine could sell, cancel and have the answer sent to itself. Programs
  // send none of these headers.
  bool ComesFromElsewhere(const httplib::Request& request, const std::string& returnAddress) const {
    auto host = UpperCase(request.get_header_value("Host"));
    auto name = host.substr(0, host.find(':'));
    if (name != "127.0.0.1" && name != "LOCALHOST") return true;
    auto site = request.get_header_value("Sec-Fetch-Site");
    // No page has asked: a link in a mail, or an address that was typed and leads here. Who gets the answer tells.
    if (site == "none" && !IsAllowed(OriginOf(returnAddress))) return true;
    bool other = !site.empty() && site != "none" && site != "same-origin", named = false;
    for (auto* header : {"Origin", "Referer"}) {
      if (!request.has_header(header)) continue;
      auto origin = OriginOf(request.get_header_value(header));
      if (origin == "HTTP://" + host) continue;
      if (!IsAllowed(origin)) return true;
      named = true;
    }
    return other && !named;
  }

  void Serve(const httplib::Request& request, httplib::Response& response) {
    auto respond = [&](int status, const std::string& page = kNoPage) {
      response.status = status;
      response.set_content(page, kHtml);
    };
    auto question = request.target.find('?');
    auto text = RequestText(question == request.target.npos ? "" : request.target.substr(question + 1));
    if (ComesFromElsewhere(request, Trim(hostlink::ValueOf(text.value_or(""), "424-000")))) {
      GravaAudit(0, "HTTP: pedido de outro site recusado");
      return respond(403);
    }
    if (request.method != "GET") return respond(405);
    if (!text) return respond(400);
    if (text->empty()) return respond(200, "");
    ++waiting;
    call->turn = std::unique_lock(turns, 500ms);  // the last one ends after its page has arrived
    --waiting;
    if (!call->turn) return respond(503);
    auto pastas = LeConfiguracao();
    HttpExchange exchange(pastas.le, pastas.grava);
    auto begun = exchange.Begin(*text);
    if (begun != HttpExchange::kTaken) return respond(begun == HttpExchange::kBusy ? 503 : 500);
    auto page = exchange.Wait([this] { return stops || call->caller.HasGone(); });
    if (page.empty() || call->caller.HasGone()) return respond(404);
    respond(200, page);
    call->answered.emplace(exchange);
  }

  const std::vector<std::string> allowed;
  std::timed_mutex turns;  // one exchange at a time
  std::atomic<int> waiting = 0;
  std::atomic<bool> stops = false, ended = false;
  std::thread thread;
};

HttpServer::HttpServer(const std::string& porta) {
  if (porta.empty()) return;
  try {
    intake_ =
        std::make_unique<Intake>(int(Numero(porta, 0)), IniFile("Cliente.ini").Text("WebServer", "OrigensPermitidas"));
  } catch (const std::exception& e) {  // the POS that writes files is served all the same
    CapturaErro(nullptr, e);
  }
}
HttpServer::~HttpServer() = default;

}  // namespace client
