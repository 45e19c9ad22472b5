// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { CatalogTheme, Coupon } from '@torvi/contracts';
import { ConfirmProvider, Toaster } from '@torvi/ui';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { blankCoupon } from '../shared/couponForm.ts';
import { CouponsPage } from './CouponsPage.tsx';

/**
 * Vitest moves `vi.mock` above the imports, so a value that its factory uses has to be hoisted as
 * well. Tests change this array in place, because the mocked session keeps a reference to it.
 */
const permissions = vi.hoisted(() => ['coupons.manage']);
// The session has no catalogue, and its time zone is fixed so that dates don't depend on the
// machine. Both hooks return the same object on each call.
vi.mock('#core/session/AuthProvider.tsx', () => {
  const company = { name: 'Ótica Central', timezone: 'America/Sao_Paulo' };
  const me = { company, catalog: null, membership: { permissions } };
  return { useMe: () => me, useAuth: () => ({ me }) };
});

/**
 * Builds a stored coupon from the blank form: an active one without limits or dates unless `more`
 * says otherwise. The id is derived from the code, so the mocked server can tell coupons apart by
 * their address.
 */
const coupon = (code: string, more: Partial<Coupon> = {}): Coupon => {
  // These four exist in the form but not in a stored coupon, which has one discount value and two
  // instants instead.
  const { percent, fixedCents, startDate, endDate, ...kept } = blankCoupon;
  return {
    ...kept,
    id: `id-${code}`,
    code,
    description: null,
    discountValue: percent,
    minOrderCents: null,
    maxDiscountCents: null,
    maxRedemptions: null,
    maxRedemptionsPerCustomer: null,
    startsAt: null,
    endsAt: null,
    status: 'active',
    redemptionsCount: 0,
    totalDiscountCents: 0,
    createdAt: '2026-02-01T12:00:00.000Z',
    ...more,
  };
};

/**
 * State of the mocked server: its coupons, the catalogue's theme, its response to writes, and whether it returns the
 * coupon list.
 */
let coupons: Coupon[] = [];
let theme: CatalogTheme = 'modern';
/**
 * Has no default: a test that changes or deletes a coupon sets it before it clicks.
 */
let write: (request: { method: string; id: string; isActive?: boolean }) => Promise<Response>;
let isReadable = true;

// Resets the theme and the readability of the list. The coupons aren't reset, so each test assigns
// its own before it calls `open`.
beforeEach(() => {
  isReadable = true;
  theme = 'modern';
  // Stands in for the server. The catalogue's address is handled first, because its PATCH would
  // otherwise go to `write` as if it were a coupon. In other writes, the last part of the address
  // is the coupon's id, and the fields of the body are added to it.
  vi.stubGlobal('fetch', async (url: string, { method = 'GET', body }: RequestInit) => {
    if (String(url).endsWith('/catalog')) {
      // The parentheses are needed, since a statement that starts with a brace would be read as a
      // block.
      if (method === 'PATCH') ({ theme } = JSON.parse(String(body)));
      return Response.json({ theme });
    }
    if (method !== 'GET') {
      const id = String(url).split('/').at(-1) ?? '';
      return write({ method, id, ...JSON.parse(String(body ?? '{}')) });
    }
    // The promise stays pending instead of failing, so a reload brings neither new data nor an
    // error message.
    return isReadable ? Response.json(coupons) : new Promise<Response>(() => {});
  });
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  // Removes what a test has added and keeps the first permission. A new array wouldn't reach the
  // mocked session.
  permissions.splice(1);
});

/**
 * Renders the page with a new query client, so a second call in the same test starts without
 * cached data. The confirmation dialog and the messages are the real ones.
 */
function open() {
  const router = createMemoryRouter([{ path: '/cupons', element: <CouponsPage /> }], {
    initialEntries: ['/cupons'],
  });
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
 * The name tells the state: a switch called 'Desativar' is on, one called 'Ativar' is off.
 */
const theSwitch = (name: string) => screen.findByRole('switch', { name });

test('a switch that fails leaves alone what another one has changed meanwhile', async () => {
  coupons = [coupon('NATAL'), coupon('VOLTE20', { isActive: false, status: 'inactive' })];
  // Replaced as soon as the request for NATAL arrives. Calling it then sends the refusal, at the
  // moment the test chooses.
  let refuse = () => {};
  // NATAL waits for its answer while VOLTE20 gets one at once, so the later request finishes
  // first.
  write = ({ id, isActive = true }) => {
    if (id === 'id-NATAL') {
      return new Promise((answer) => {
        refuse = () =>
          answer(
            Response.json({ error: { code: 'CONFLICT', message: 'Agora não.' } }, { status: 409 }),
          );
      });
    }
    const saved = coupon('VOLTE20', { isActive });
    return Promise.resolve(Response.json(saved));
  };
  open();
  await theSwitch('Desativar cupom NATAL');
  // From here on, the coupon list can't be loaded again, so all changes on screen come from the switches' responses.
  isReadable = false;

  await userEvent.click(await theSwitch('Desativar cupom NATAL'));
  await theSwitch('Ativar cupom NATAL');
  await userEvent.click(await theSwitch('Ativar cupom VOLTE20'));
  await screen.findByText('Cupom VOLTE20 ativado');
  refuse();
  await screen.findByText('Agora não.');
  // The refusal puts NATAL back to on. VOLTE20 has to stay on as well, which it wouldn't if the
  // whole list were restored to its state before the first click.
  await theSwitch('Desativar cupom NATAL');
  await theSwitch('Desativar cupom VOLTE20');
  expect(screen.getAllByText('Ligado')).toHaveLength(2);
});

test('a coupon that leaves its tab still tells that it was switched off', async () => {
  coupons = [coupon('NATAL'), coupon('VOLTE20')];
  // The list changes together with the answer, so a reload no longer counts the coupon as active
  // and its card disappears from the tab.
  write = async ({ isActive }) => {
    const saved = coupon('NATAL', { isActive: isActive ?? true, status: 'inactive' });
    coupons = coupons.map((each) => (each.code === 'NATAL' ? saved : each));
    return Response.json(saved);
  };
  open();
  await userEvent.click(await screen.findByRole('tab', { name: 'Ativos 2' }));
  await userEvent.click(await theSwitch('Desativar cupom NATAL'));
  // The message has to appear although the card that sent the request may be gone by then.
  await screen.findByText('Cupom NATAL desativado');
  await screen.findByRole('tab', { name: 'Ativos 1' });
  expect(screen.queryByText('NATAL')).toBeNull();
});

test('coupons are found by code or description, and the tabs go on counting all', async () => {
  coupons = [
    coupon('BEMVINDA10'),
    coupon('VOLTE20', { description: 'Para quem já comprou na promoção' }),
    coupon('NATAL', { status: 'scheduled' }),
    coupon('PRIMEIROS', { status: 'exhausted' }),
    coupon('SEMANA5', { status: 'expired', endsAt: '2026-03-01T02:59:59.000Z' }),
    coupon('METADE', { status: 'inactive', isActive: false }),
  ];
  open();
  // The exhausted and the expired coupon share this tab.
  await screen.findByRole('tab', { name: 'Encerrados 2' });
  // Six coupons are shown without a search box. The seventh, added below, brings it up.
  expect(screen.queryByRole('searchbox')).toBeNull();
  // The word is also on a tab, so the selector limits the search to the label in the totals.
  const live = screen.getByText('Ativos', { selector: 'div' }).parentElement;
  expect(within(live ?? expect.fail()).getByText('4')).toBeDefined();

  cleanup();
  coupons = [...coupons, coupon('OUTRO')];
  open();
  const search = await screen.findByRole('searchbox');
  // Reads the codes from the copy buttons, in the order on screen.
  const shown = () => screen.queryAllByTitle('Copiar código').map(({ textContent }) => textContent);
  await userEvent.type(search, 'bemvinda');
  expect(shown()).toEqual(['BEMVINDA10']);
  await userEvent.clear(search);
  // Upper case and a missing tilde still find 'promoção' in the description.
  await userEvent.type(search, 'PROMOÇAO');
  expect(shown()).toEqual(['VOLTE20']);
  // The search stays in force on another tab, so nothing is found there, yet the tab still counts
  // its one coupon.
  await userEvent.click(screen.getByRole('tab', { name: 'Inativos 1' }));
  await screen.findByText('Tente buscar por outro código.');

  await userEvent.click(screen.getByRole('tab', { name: 'Todos 7' }));
  write = async () => {
    coupons = coupons.filter(({ code }) => code !== 'VOLTE20');
    return new Response(null, { status: 204 });
  };
  await userEvent.click(screen.getByRole('button', { name: 'Mais ações do cupom VOLTE20' }));
  await userEvent.click(await screen.findByRole('menuitem', { name: 'Excluir' }));
  await userEvent.click(await screen.findByRole('button', { name: 'Excluir cupom' }));
  // With six coupons left, the search box goes away. Its text must stop filtering too, or the
  // remaining coupons would stay hidden with no way to clear it.
  await waitFor(() => expect(screen.queryByRole('searchbox')).toBeNull());
  expect(shown()).toHaveLength(6);
});

// Either the deletion succeeds, or the coupon turns out to be gone already. Both have to end on
// the page for a store without coupons.
test.each([
  ['Cupom NATAL excluído', () => new Response(null, { status: 204 })],
  [
    'Este cupom não existe mais.',
    () =>
      Response.json(
        { error: { code: 'NOT_FOUND', message: 'Este cupom não existe mais.' } },
        { status: 404 },
      ),
  ],
])('the last coupon gone, the first one is offered again: %s', async (told, answer) => {
  coupons = [coupon('NATAL')];
  // Empties the list before answering, so a reload after either response finds nothing.
  write = async () => {
    coupons = [];
    return answer();
  };
  open();
  await userEvent.click(await screen.findByRole('button', { name: 'Mais ações do cupom NATAL' }));
  await userEvent.click(await screen.findByRole('menuitem', { name: 'Excluir' }));
  await userEvent.click(await screen.findByRole('button', { name: 'Excluir cupom' }));
  await screen.findByText(told);
  await waitFor(() => expect(screen.getByText('Crie seu primeiro cupom')).toBeDefined());
});

test('who manages a classic catalogue is offered the new one, once by itself', async () => {
  coupons = [coupon('NATAL')];
  theme = 'classic';
  open();
  await screen.findByText('NATAL');
  expect(screen.queryByText(/ainda não aparecem no catálogo/)).toBeNull();

  // Unmounts the page within the test. The hooks above don't run here, so the theme stays classic
  // for the second half.
  cleanup();
  permissions.push('catalog.manage');
  open();
  // With the added permission, the offer opens by itself. After it is closed, the button on the
  // page opens it again.
  await userEvent.click(await screen.findByRole('button', { name: 'Fechar' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  await userEvent.click(await screen.findByRole('button', { name: 'Ativar o catálogo novo' }));
  const offer = await screen.findByRole('dialog', { name: 'Ativar o catálogo novo?' });
  // The page has a button with the same name, so the search is limited to the dialog.
  await userEvent.click(within(offer).getByRole('button', { name: 'Ativar o catálogo novo' }));
  await screen.findByText('Catálogo novo ativado!');
  // The PATCH has changed `theme` in the mocked server, and the notice has to go once the page
  // knows the new value.
  await waitFor(() => expect(screen.queryByText(/ainda não aparecem no catálogo/)).toBeNull());
});
