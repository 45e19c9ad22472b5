import type { Context } from 'hono';

const what: Readonly<Record<string, string>> = {
  pedidos: 'o pedido dele, com o recibo',
  extrato: 'o extrato do fiado dele',
  pagamentos: 'a página em que paga',
  feeds: 'a lista de produtos para os anúncios',
};

/** What customers are sent to is no part of this server: it only says what would be there. */
export function serveCustomerPage(c: Context): Response {
  const parts = c.req.path.split('/');
  const shown = parts.map((part) => what[part]).find(Boolean) ?? 'o catálogo da loja';
  return c.html(`<!doctype html>
<html lang="pt-BR">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Página do cliente</title>
<style>
  :root { color-scheme: light dark }
  body { max-width: 32rem; margin: 20vh auto 0; padding: 0 1.5rem; font: 1.125rem/1.6 system-ui, sans-serif }
  h1 { font-size: 1.5rem; line-height: 1.3 }
</style>
<h1>Aqui o cliente vê ${shown}.</h1>
<p>Esta loja de demonstração roda sem as páginas dos clientes. Feche esta aba para voltar ao Torvi.</p>
</html>`);
}
