// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type Order, type ReceiptData, readSettings } from '@torvi/contracts';
import { connectToastOutlet } from '@torvi/ui';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { pageRule } from '#core/browser/paper.ts';
import { createQueryClient } from '#core/query/queryClient.ts';
import { ReceiptDocument } from '../shared/receipt/ReceiptDocument.tsx';
import { anItem, anOrder, aPayment, aQuote, aStore } from '../shared/testing.ts';
import { ReceiptPage } from './ReceiptPage.tsx';
import { receiptWhatsappText } from './receiptWhatsappText.ts';

/**
 * Called without input, so the tests run on the default settings.
 */
const settings = readSettings();
/**
 * `vi.hoisted` runs before the imports, so the bridge is already on `window` when the modules that
 * look for it load. Set in `beforeEach`, it would come too late for a module that reads it once.
 */
const bridge = vi.hoisted(() => {
  const desktop = { isDesktop: true, printHtml: vi.fn() };
  window.torviDesktop = desktop;
  return desktop;
});
// Gives the page a company without a real session. The mock is hoisted above `settings`, which
// works because `useMe` reads it only when called, not when the mock is set up.
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { timezone: 'America/Manaus', settings } }),
}));

let toasts: string[];
// The toast outlet and the bridge are shared by the tests, so both start anew here. Otherwise the
// calls counted in one test, or the rejection it set, would reach the next.
beforeEach(() => {
  toasts = [];
  connectToastOutlet({ show: ({ title }) => toasts.push(title), dismiss: () => {} });
  bridge.printHtml.mockReset();
  vi.stubGlobal('print', vi.fn());
});
// Unmounts first, while `print` and `fetch` are still stubbed, so that a page being taken down
// can't reach the real ones.
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * `order` is taken out of the changes, so that `undefined` gives a default order instead of
 * overwriting it. The other changes replace whole top-level values: to change one setting, a test
 * has to spread `settings.receipt` itself. As `phone` is null, the WhatsApp number is the one
 * printed.
 */
function aReceipt({ order, ...change }: Partial<ReceiptData> = {}): ReceiptData {
  return {
    order: order ?? anOrder(),
    store: {
      name: 'Maré',
      legalName: 'Maré Ltda.',
      document: '11222333000181',
      address: 'Rua A, 1',
      phone: null,
      whatsapp: '11987654321',
      logoUrl: null,
    },
    settings: settings.receipt,
    ...change,
  };
}

const pix = { payload: '000201' };

test('a receipt tells what was bought, given back and paid', () => {
  // Goods kept are 1.5 m of Tecido for R$ 150 and one Meia for R$ 100, hence the subtotal of R$
  // 250. The total is 540.00 - 294.55 = 245.45, which leaves R$ 4.55 of the order discount. The
  // item discount shrinks to R$ 20, the gap between 120 and 100 on the one Meia kept.
  const order = anOrder({
    items: [
      anItem({ id: 'a', quantity: 2, returnedQty: 2 }),
      anItem({
        id: 'b',
        name: 'Tecido',
        variantName: null,
        unit: 'm',
        quantity: 1.5,
        totalCents: 150_00,
      }),
      anItem({ id: 'c', name: 'Meia', returnedQty: 1, listPriceCents: 120_00 }),
    ],
    itemsDiscountCents: 40_00,
    discountCents: 10_00,
    discountReason: 'fidelidade',
    totalCents: 540_00,
    returnedCents: 294_55,
    refundedCents: 4_55,
    dueCents: 0,
    payments: [
      aPayment({ id: 'a', label: 'Cartão', method: 'credit_card', installments: 3 }),
      aPayment({ id: 'b', label: 'Vale', canceledAt: '2024-03-05T18:00:00Z' }),
      aPayment({ id: 'c', label: null, amountCents: 50_00, receivedCents: 60_00 }),
    ],
    changeCents: 10_00,
  });
  // Nothing is due on this order, so the Pix code passed here must leave no line on the paper.
  const { container } = render(
    <ReceiptDocument data={aReceipt({ order, pix })} paper="80mm" qr={undefined} />,
  );
  // The elements come in document order, so the comparison also checks the sequence of the lines.
  // A label and its amount share one paragraph, hence texts such as "SubtotalR$ 250,00".
  const lines = [...container.querySelectorAll('h2, h3, p')].map((line) => line.textContent);
  // The canceled "Vale" payment must be absent. The others agree with the total: 200.00 + 50.00 -
  // 4.55 refunded = 245.45.
  expect(lines).toEqual([
    'Maré',
    'Maré Ltda.',
    'CNPJ: 11.222.333/0001-81',
    'Rua A, 1',
    'Tel.: (11) 98765-4321',
    'Recibo de venda #0012',
    '05/03/2024, 13:05',
    'Cliente: Ana Souza',
    'Legging (M / Preta)',
    '2 x R$ 100,00R$ 0,00',
    'Devolvido: 2',
    'Tecido',
    '1,5 m x R$ 100,00R$ 150,00',
    'Meia (M / Preta)',
    '1 x R$ 100,00 R$ 120,00R$ 100,00',
    'Devolvido: 1 de 2',
    'SubtotalR$ 250,00',
    'Descontos nos itens (já aplicados)-R$ 20,00',
    'Desconto (fidelidade)-R$ 4,55',
    'TOTALR$ 245,45',
    'Cartão (3x)R$ 200,00',
    'DinheiroR$ 50,00',
    'RecebidoR$ 60,00',
    'DevolvidoR$ 4,55',
    'TrocoR$ 10,00',
    'Obrigado pela preferência! Volte sempre.',
    'DOCUMENTO SEM VALOR FISCAL',
  ]);
  // Struck out are the item that came back whole and the higher list price. Meia stays readable,
  // since one of two was kept.
  const struck = [...container.querySelectorAll('s')].map((text) => text.textContent?.trim());
  expect(struck).toEqual(['Legging (M / Preta)', 'R$ 120,00']);
});

test('a store that hides its document hides its legal name too', () => {
  const hidden = aReceipt({ settings: { ...settings.receipt, showDocument: false } });
  const { container } = render(<ReceiptDocument data={hidden} paper="80mm" qr={undefined} />);
  expect(container.querySelector('header')?.textContent).toBe('MaréRua A, 1Tel.: (11) 98765-4321');
});

test('what is still due can be paid from the paper', () => {
  const cake = anOrder({ status: 'ready', completedAt: null, paidCents: 0 });
  // Each call renders into its own container, and the earlier papers stay in the document until
  // the test ends.
  const paper = (order: Order) =>
    render(<ReceiptDocument data={aReceipt({ order, pix })} paper="a4" qr="data:," />).container;
  // "200,00000201" is the amount with the Pix payload right behind it, because `textContent` joins
  // elements without a space.
  expect(paper(cake).textContent).toMatch(
    /Pedido #0012.*Falta pagarR\$ 200,00.*Pague com Pix: R\$ 200,00000201/,
  );
  // Has to run before the next `paper` call: `screen` searches the whole document, and `getByRole`
  // throws if it finds more than one table.
  expect(screen.getByRole('table').textContent).toContain('Legging · M / Preta');
  // Customers pay for a conditional only after choosing what to keep.
  expect(paper({ ...cake, isConditional: true, status: 'open' }).textContent).not.toMatch(
    /pagar|Pix/,
  );
  // The amount to pay is unknown until the delivery fee is agreed on.
  const parcel = paper({ ...cake, shippingQuote: aQuote({ toAgree: true }) }).textContent;
  // "TOTAL" follows the words "A combinar" directly: the delivery line shows no amount.
  expect(parcel).toContain('EntregaA combinarTOTAL');
  expect(parcel).not.toMatch(/pagar|Pix/);
});

test('the message leaves out what came back, and says so when the sale was canceled', () => {
  const items = [anItem({ returnedQty: 2 }), anItem({ name: 'Meia', returnedQty: 1 })];
  // The order was worth R$ 400 and R$ 300 came back, so the message shows a total of R$ 100: R$ 50
  // paid and R$ 50 due.
  const due = {
    ...{ totalCents: 400_00, returnedCents: 300_00, dueCents: 50_00 },
    payments: [aPayment({ amountCents: 50_00 })],
  };
  const text = (order: Partial<ReceiptData['order']>) =>
    receiptWhatsappText(aReceipt({ order: anOrder({ items, ...order }), pix }), aStore);
  expect(text(due).split('\n')).toEqual([
    '*Recibo #0012 · Maré*',
    '05/03/2024, 13:05',
    '',
    '• 1x Meia (M / Preta): R$ 100,00',
    '',
    '*Total: R$ 100,00*',
    'Pagamento: Dinheiro R$ 50,00',
    'Falta pagar: R$ 50,00',
    '',
    'Pix copia e cola:',
    '000201',
    '',
    'Ver recibo: https://torvi.example/p/12',
    '',
    'Obrigado pela preferência! Volte sempre.',
  ]);
  // The mark takes the second line, ahead of the date, so it is seen right below the title.
  expect(text({ status: 'canceled' }).split('\n')[1]).toBe('*** CANCELADO ***');
  // After a refund, the customer isn't asked to pay again.
  expect(text({ paidCents: 0, paymentStatus: 'refunded' })).not.toContain('Falta pagar');
});

// At 96 pixels per inch, 1,000 px are about 264.6 mm, so the 80mm page of 269 mm is slightly
// longer than its receipt. Without a measured height the roll gets 200 mm, and A4 ignores the
// height.
test.each([
  { paper: '80mm', pixels: 1_000, rule: '@page{size:80mm 269mm;margin:0}' },
  { paper: '58mm', pixels: undefined, rule: '@page{size:58mm 200mm;margin:0}' },
  { paper: 'a4', pixels: 1_000, rule: '@page{size:A4;margin:0}' },
] as const)('$paper with a receipt of $pixels px', ({ paper, pixels, rule }) => {
  expect(pageRule(paper, pixels)).toBe(rule);
});

/**
 * Opens the page at a receipt URL with the given query string. Plain data becomes a successful
 * reply, while a ready `Response` lets a test choose the status. The same reply object answers
 * each request, and its body can be read only once. The router is returned so that tests can check
 * the URL afterwards.
 */
async function open(search: string, receipt: ReceiptData | Response) {
  const reply = receipt instanceof Response ? receipt : Response.json(receipt);
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => reply),
  );
  const router = createMemoryRouter([{ path: '/recibo/:id', element: <ReceiptPage /> }], {
    initialEntries: [`/recibo/order${search}`],
  });
  render(
    <QueryClientProvider client={createQueryClient()}>
      <RouterProvider router={router} />
    </QueryClientProvider>,
  );
  // "Voltar" is there both for a loaded receipt and for one that wasn't found, so it marks the end
  // of loading in either case.
  await screen.findByRole('button', { name: 'Voltar' });
  return router;
}

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
const copies = (count: number, paperWidth: '80mm' | 'a4' = '80mm') =>
  aReceipt({ settings: { ...settings.receipt, copies: count, paperWidth } });

test('the receipt printer gets every copy, up to the first failure', async () => {
  const user = userEvent.setup();
  await open('', copies(3));
  const button = screen.getByRole('button', { name: 'Imprimir na térmica' });
  await user.click(button);
  await waitFor(() => expect(toasts).toEqual(['Recibo enviado para a impressora.']));
  expect(bridge.printHtml).toHaveBeenCalledTimes(3);
  // One toast stands for all three copies. The last call is checked for a complete HTML page that
  // carries its own page size.
  const [html, options] = bridge.printHtml.mock.lastCall ?? [];
  expect(html).toMatch(/^<!doctype html><html lang="pt-BR">.*@page\{size:80mm.*Recibo de venda/s);
  expect(options).toEqual({ silent: true, widthMm: 80 });

  // The reset also clears the three earlier calls, so the count below covers only the second
  // click. Three copies are still wanted, but the first rejection ends the loop.
  bridge.printHtml.mockReset().mockRejectedValue(new Error('Sem papel.'));
  await user.click(button);
  await waitFor(() => expect(toasts[1]).toBe('Não foi possível imprimir: Sem papel.'));
  expect(bridge.printHtml).toHaveBeenCalledOnce();

  // The button depends on the paper chosen too, not just on the desktop bridge.
  await user.click(screen.getByRole('radio', { name: 'A4' }));
  expect(screen.queryByRole('button', { name: 'Imprimir na térmica' })).toBeNull();
});

// `imprimir=1` opens one dialog, whatever the number of copies. `auto=1` sends both copies
// straight to the printer, but falls back to the dialog for A4. Any value other than "1" is
// ignored.
test.each([
  { search: '?imprimir=1', receipt: copies(2), dialogs: 1, printed: 0 },
  { search: '?imprimir=sim', receipt: copies(2), dialogs: 0, printed: 0 },
  { search: '?auto=1', receipt: copies(2), dialogs: 0, printed: 2 },
  { search: '?auto=1', receipt: copies(2, 'a4'), dialogs: 1, printed: 0 },
])('$search opens $dialogs dialogs and prints $printed', async (visit) => {
  const router = await open(visit.search, visit.receipt);
  // Outlasts the 400 ms delay of `useAutoPrint`. Without it, the expected zeros would pass before
  // anything had a chance to print.
  await pause(450);
  await waitFor(() => {
    expect(print).toHaveBeenCalledTimes(visit.dialogs);
    expect(bridge.printHtml).toHaveBeenCalledTimes(visit.printed);
    // The parameter is removed from the URL, so that reloading the page doesn't print again.
    if (visit.dialogs + visit.printed > 0) expect(router.state.location.search).toBe('');
  });
});

test('a receipt that is not there offers no second try', async () => {
  const error = { code: 'NOT_FOUND', message: 'Venda não encontrada.' };
  await open('', Response.json({ error }, { status: 404 }));
  expect(screen.getByRole('heading').textContent).toBe('Recibo não encontrado');
  expect(screen.getAllByRole('button').map((button) => button.textContent)).toEqual(['Voltar']);
});
