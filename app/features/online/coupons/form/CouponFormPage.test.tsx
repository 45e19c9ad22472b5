// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { Coupon, CouponRequest } from '@torvi/contracts';
import { ConfirmProvider, Toaster } from '@torvi/ui';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { blankCoupon } from '../shared/couponForm.ts';
import { CouponFormPage } from './CouponFormPage.tsx';
import { couponRequest } from './couponRequest.ts';

// Vitest moves this call above the imports, so the factory can't use constants of this module. The
// permissions leave out `catalog.manage`, on which the editor's request for the catalogue depends.
vi.mock('#core/session/AuthProvider.tsx', () => {
  const company = { name: 'Ótica Central', legalName: null, timezone: 'America/Sao_Paulo' };
  const me = { company, membership: { permissions: ['coupons.manage'] } };
  return { useMe: () => me, useAuth: () => ({ me }) };
});

const id = '0b8f6a52-3d1c-4e7a-9b60-5f2d8c1a7e43';
const topsId = '5c0d9e1f-7a2b-4c38-8e64-1b9f3a6d2c70';
/**
 * Built with `couponRequest`, so that its settings have the same shape as those the form sends.
 * The fields after the spread are the ones the server would add.
 */
const stored: Coupon = {
  ...couponRequest({ ...blankCoupon, code: 'METADE', percent: 50 }, 'America/Sao_Paulo'),
  id,
  status: 'active',
  redemptionsCount: 0,
  totalDiscountCents: 0,
  createdAt: '2026-02-01T12:00:00.000Z',
};

/** State of the mocked server: its coupons, the requests it received, and the error with which it answers them. */
let coupons: Coupon[] = [];
/**
 * Method and body of each writing request, in order. Reads aren't recorded, so an empty list
 * proves that nothing was saved.
 */
let sent: [string, CouponRequest | undefined][] = [];
/**
 * While this is set, each writing request is recorded and then answered with status 409 and this
 * error.
 */
let refusal: object | undefined;

beforeEach(() => {
  coupons = [stored];
  sent = [];
  refusal = undefined;
  // Categories come first, because the next line answers any other GET with the coupons. A PATCH
  // or POST doesn't change `coupons`; a test that needs another stored state sets it itself.
  vi.stubGlobal('fetch', async (url: string, { method = 'GET', body }: RequestInit) => {
    if (url.endsWith('/categories')) return Response.json([{ id: topsId, name: 'Tops' }]);
    if (method === 'GET') return Response.json(coupons);
    const request: CouponRequest | undefined = body ? JSON.parse(String(body)) : undefined;
    sent.push([method, request]);
    if (refusal) return Response.json({ error: refusal }, { status: 409 });
    if (method === 'DELETE') coupons = [];
    // ISO timestamps in UTC sort like the times they stand for, so comparing the strings is
    // enough. A request without a start gives an empty string, which sorts before any date, and
    // the coupon counts as active.
    const isAhead = (request?.startsAt ?? '') > new Date().toISOString();
    return Response.json({ ...stored, ...request, status: isAhead ? 'scheduled' : 'active' });
  });
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * The list page is a plain text, so finding "A lista" proves that the form was left. Each call
 * creates its own query client, which keeps cached coupons out of the next test. The toaster is
 * outside the router, so a toast outlives the change of page.
 */
function open(address: string) {
  const page = <CouponFormPage />;
  const router = createMemoryRouter(
    [
      { path: '/cupons', element: 'A lista' },
      { path: '/cupons/novo', element: page },
      { path: '/cupons/:id', element: page },
    ],
    { initialEntries: [address] },
  );
  render(
    <QueryClientProvider client={createQueryClient()}>
      <ConfirmProvider>
        <RouterProvider router={router} />
        <Toaster />
      </ConfirmProvider>
    </QueryClientProvider>,
  );
}

/**
 * Both helpers wait for their element, since the form appears only after the coupons have loaded.
 */
const field = (name: RegExp) => screen.findByRole<HTMLInputElement>('textbox', { name });
const press = async (name: string | RegExp) =>
  userEvent.click(await screen.findByRole('button', { name }));

test('a coupon that somebody has switched off meanwhile stays off', async () => {
  open(`/cupons/${id}`);
  await userEvent.type(await field(/Descrição/), 'Natal');
  // Changes the server after the form has loaded the active coupon. Saving has to read the coupons
  // again to notice it.
  coupons = [{ ...stored, isActive: false }];
  await press('Salvar alterações');
  await screen.findByText('A lista');
  const request = { isActive: false, description: 'Natal', discountValue: 50 };
  expect(sent).toEqual([['PATCH', expect.objectContaining(request)]]);
});

test('a deleted coupon is told of, and its page left', async () => {
  open(`/cupons/${id}`);
  await press('Excluir cupom');
  await waitFor(() => expect(screen.getByRole('alertdialog')).toBeDefined());
  // The page's button and the one in the dialog have the same name. The dialog's comes last in the
  // document, so the last match is the one that confirms.
  const [confirm] = screen.getAllByRole('button', { name: 'Excluir cupom' }).slice(-1);
  await userEvent.click(confirm ?? expect.fail());
  await screen.findByText('A lista');
  await screen.findByText('Cupom METADE excluído');
});

// Typing a code leaves the template's description alone, as the text doesn't speak of it. Changing
// the percentage would make "10%" untrue, so the description is emptied.
test('the text of a template goes with what it tells of', async () => {
  open('/cupons/novo?modelo=primeira-compra');
  await userEvent.type(await field(/Código/), 'X');
  expect((await field(/Descrição/)).value).toBe('10% de desconto na primeira compra');
  await userEvent.type(await field(/Percentual/), '5');
  expect((await field(/Descrição/)).value).toBe('');
});

// `findByText` compares the whole text, so the row for 150 wouldn't pass with the longer message
// about the comma. The empty `sent` shows that the local check stops the request.
test.each([
  { typed: '12,5', fault: 'Percentual entre 1 e 100, sem vírgula' },
  { typed: '150', fault: 'Percentual entre 1 e 100' },
])('a percentage of $typed stays as typed, and is not saved', async ({ typed, fault }) => {
  open(`/cupons/${id}`);
  const percent = await field(/Percentual/);
  await userEvent.clear(percent);
  await userEvent.type(percent, typed);
  await press('Salvar alterações');
  await screen.findByText(fault);
  expect(percent.value).toBe(typed);
  expect(sent).toEqual([]);
});

test('an objection to the code goes with the next change, and only what is true is told', async () => {
  open('/cupons/novo');
  await userEvent.type(await field(/Código/), 'natal 15');
  refusal = { code: 'CONFLICT', message: 'Já existe um cupom com o código NATAL15.' };
  await press('Criar cupom');
  await screen.findByText('Já existe um cupom com o código NATAL15.');
  // A change to another field is enough to remove the server's objection, which allows a new
  // attempt with the same code.
  await userEvent.type(await field(/Descrição/), 'A');
  expect(screen.queryByText(/com o código NATAL15/)).toBeNull();

  refusal = undefined;
  // A start far in the future makes the mocked server answer "scheduled". The toast for that
  // status has no description, so it doesn't claim that customers can use the coupon already.
  await userEvent.type(screen.getByLabelText('Começa em'), '2999-12-01');
  await press('Criar cupom');
  await screen.findByText('Cupom NATAL15 criado!');
  expect(screen.queryByText('Já pode ser usado pelos clientes.')).toBeNull();
});

// The mocked server knows only "Tops", so the coupon's category can't be found. The fault appears
// on opening, without an attempt to save. The request at the end has just the new id, which shows
// that the old one was dropped.
test('a coupon whose only category was deleted asks for another one', async () => {
  coupons = [
    { ...stored, scope: 'categories', categoryIds: ['e2a4c6b8-1d3f-4b5a-9c7e-0f8d6b4a2c1e'] },
  ];
  open(`/cupons/${id}`);
  expect((await screen.findByRole('alert')).textContent).toBe('Escolha pelo menos uma categoria');
  await userEvent.click(await screen.findByRole('checkbox', { name: /Tops/ }));
  await press('Salvar alterações');
  await screen.findByText('A lista');
  expect(sent).toEqual([['PATCH', expect.objectContaining({ categoryIds: [topsId] })]]);
});
