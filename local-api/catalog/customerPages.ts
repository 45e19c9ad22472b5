import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Context } from 'hono';

const { resolve } = createRequire(import.meta.url);
const typeface = readFileSync(resolve('@fontsource/geist/files/geist-latin-500-normal.woff2'));

const what: Readonly<Record<string, string>> = {
  pedidos: 'o pedido dele, com o recibo',
  extrato: 'o extrato do fiado dele',
  pagamentos: 'a página de pagamento',
  feeds: 'a lista de produtos para os anúncios',
};

/** Shows a placeholder that describes the customer's page, because this server has no pages for customers. */
export function servePlaceholderPage(c: Context): Response {
  const parts = c.req.path.split('/');
  const shown = parts.map((part) => what[part]).find(Boolean) ?? 'o catálogo da loja';
  return c.html(`<!doctype html>
<html lang="pt-BR">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Página do cliente</title>
<style>
  @font-face { font-family: Geist; src: url(data:font/woff2;base64,${typeface.toString('base64')}) }
  :root { color-scheme: light dark }
  body { max-width: 32rem; margin: 20vh auto 0; padding: 0 1.5rem; font: 1.125rem/1.6 Geist, system-ui, sans-serif; color: light-dark(#45454f, #c3c3ce); background: light-dark(#f6f6f8, #0b0b10) }
  b, h1 { color: light-dark(#0e0e14, #f4f4f8); font-weight: 500; letter-spacing: -.03em }
  b { font-size: 1.75rem }
  i { font-style: normal; color: light-dark(#6b4eff, #9c8aff) }
  h1 { margin: 1.5rem 0 .5rem; font-size: 1.5rem; line-height: 1.3; text-wrap: pretty }
</style>
<b>torvi<i>.</i></b>
<h1>Aqui o cliente vê ${shown}.</h1>
<p>Esta loja de demonstração não tem as páginas dos clientes. Feche esta aba para voltar ao Torvi.</p>
</html>`);
}
