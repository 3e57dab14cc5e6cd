#include "client/http/http_server.h"

#include <httplib.h>

#include <mutex>
#include <thread>

#include "client/base_form.h"
#include "client/config.h"
#include "client/http/http_exchange.h"

namespace client {

constexpr auto kNoPage = "<html><head><title>Error</title></head><body><h1>ERRO 1</h1></body></html>";
constexpr auto kHtml = "text/html; charset=windows-1252";

// "http://loja.local:8080" of "http://loja.local:8080/caixa?x=1"
static std::string OriginOf(const std::string& address) {
  auto host = address.find("://");
  return host == address.npos ? address : UpperCase(address.substr(0, address.find('/', host + 3)));
}

struct HttpServer::Intake {
  Intake(int port, const std::string& origins) : allowed(Separa(UpperCase(origins), ";")) {
    server.new_task_queue = [] { return new httplib::ThreadPool(4); };
    server.set_socket_options([](socket_t socket) {  // and no other program may listen on the same port
      int yes = 1;
      setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    server.set_pre_routing_handler([this](auto& request, auto& response) {
      Serve(request, response);
      return httplib::Server::HandlerResponse::Handled;
    });
    if (port > 0 && !server.bind_to_port("127.0.0.1", port)) throw std::runtime_error("the port is taken");
    if (port <= 0) server.bind_to_any_port("127.0.0.1");
    thread = std::thread([this] {
      server.listen_after_bind();
      ended = true;
    });
  }
  ~Intake() {
    stops = true;
    while (!server.is_running() && !ended) std::this_thread::yield();  // a server that only begins does not stop
    server.stop();
    thread.join();
  }

  // A page of another site that is open on this machine could sell, cancel and have the answer sent to itself. Programs
  // send none of these headers.
  bool ComesFromElsewhere(const httplib::Request& request) const {
    auto host = UpperCase(request.get_header_value("Host"));
    auto name = host.substr(0, host.find(':'));
    if (name != "127.0.0.1" && name != "LOCALHOST") return true;
    auto site = request.get_header_value("Sec-Fetch-Site");
    bool other = !site.empty() && site != "none" && site != "same-origin", named = false;
    for (auto* header : {"Origin", "Referer"}) {
      if (!request.has_header(header)) continue;
      auto origin = OriginOf(request.get_header_value(header));
      if (origin == "HTTP://" + host) continue;
      if (std::ranges::count(allowed, origin) == 0) return true;
      named = true;
    }
    return other && !named;
  }

  void Serve(const httplib::Request& request, httplib::Response& response) {
    auto refuse = [&](int status) {
      response.status = status;
      response.set_content(kNoPage, kHtml);
    };
    if (ComesFromElsewhere(request)) {
      GravaAudit(0, "HTTP: pedido de outro site recusado");
      return refuse(403);
    }
    if (request.method != "GET") return refuse(405);
    auto question = request.target.find('?');
    auto text = RequestText(question == request.target.npos ? "" : request.target.substr(question + 1));
    if (!text) return refuse(400);
    if (text->empty()) {
      response.status = 200;
      return;
    }
    std::unique_lock one(exchange, std::chrono::milliseconds(500));  // the last one ends after its page has arrived
    if (!one) return refuse(503);
    auto pastas = LeConfiguracao();
    HttpExchange exchange(pastas.le, pastas.grava);
    auto begun = exchange.Begin(*text);
    if (begun != HttpExchange::kTaken) return refuse(begun == HttpExchange::kBusy ? 503 : 500);
    auto page = exchange.Wait(stops);
    if (page.empty()) return refuse(404);
    // An answer that does not reach the POS stays where it is: the program takes it back with the next request.
    response.status = 200;
    response.set_content_provider(
        page.size(), kHtml,
        [page](std::size_t from, std::size_t length, httplib::DataSink& sink) {
          return sink.write(page.data() + from, length);
        },
        [exchange, one = std::make_shared<std::unique_lock<std::timed_mutex>>(std::move(one))](bool delivered) mutable {
          if (delivered) exchange.Delivered();
        });
  }

  const std::vector<std::string> allowed;
  httplib::Server server;
  std::timed_mutex exchange;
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
