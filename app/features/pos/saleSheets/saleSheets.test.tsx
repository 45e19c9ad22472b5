// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { parseDeliverySettings } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { newSale } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { userId } from '../testing/counter.ts';
import { DeliverySheet } from './DeliverySheet.tsx';
import { MoreOptionsSheet } from './MoreOptionsSheet.tsx';
import { SellerSheet } from './SellerSheet.tsx';

/**
 * What the mocked session reports. Tests change it before they call show, because the mocks read
 * it during rendering.
 */
const store = vi.hoisted(() => ({ delivery: {}, permitted: true, zipCode: '' }));
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({
    user: { id: userId, name: 'Helena' },
    company: {
      zipCode: store.zipCode,
      settings: { delivery: parseDeliverySettings(store.delivery) },
    },
  }),
}));
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => store.permitted }));

const closed = vi.fn();
const sheet = { open: true, onOpenChange: closed };
const cart = () => useCartStore.getState();
const press = (name: string | RegExp) => userEvent.click(screen.getByRole('button', { name }));

/**
 * Renders with one query client and returns a function that shows other content with the same
 * client, so that loaded data and mounted components survive the update.
 */
function show(content: ReactNode) {
  const client = createQueryClient();
  const wrap = (children: ReactNode) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  const { rerender } = render(wrap(content));
  return (next: ReactNode) => rerender(wrap(next));
}

beforeEach(() => {
  store.delivery = {};
  store.permitted = true;
  store.zipCode = '01310100';
  closed.mockReset();
  // setState merges, so this resets the data of the sale and keeps the actions of the store.
  useCartStore.setState(newSale());
  // By default, the server has no delivery option to offer. Tests that need an answer stub fetch
  // again.
  vi.stubGlobal('fetch', async () => Response.json({ options: [] }));
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

test('a zone sets the fee, which can be changed, and picking up costs nothing', async () => {
  store.delivery = {
    localDelivery: {
      enabled: true,
      feeMode: 'zones',
      zones: [{ id: 'centro', name: 'Centro', feeCents: 8_00 }],
    },
  };
  const update = show(<DeliverySheet {...sheet} />);
  await userEvent.click(screen.getByRole('radio', { name: /^Entrega/ }));
  await userEvent.selectOptions(screen.getByRole('combobox'), 'Centro · R$ 8,00');
  await userEvent.type(screen.getByRole('textbox', { name: 'Rua' }), 'Rua do Comércio');
  expect(screen.getByRole('button', { name: 'Confirmar (R$ 8,00)' })).toBeDefined();

  // Typed without clearing the field first: the digits replace the fee of the zone, and "1050" is
  // read as R$ 10,50.
  await userEvent.type(screen.getByRole('textbox', { name: 'Taxa de entrega' }), '1050');
  await press('Confirmar (R$ 10,50)');
  // The zone stays chosen although its fee was overridden, and the house number that was never
  // typed is null.
  expect(cart()).toMatchObject({
    deliveryType: 'delivery',
    deliveryFeeCents: 10_50,
    deliveryAddress: { street: 'Rua do Comércio', number: null, zoneId: 'centro' },
  });

  // The closing callback is a mock, so the test has to close and reopen the sheet itself. It then
  // starts from the delivery saved in the cart, which pickup must clear: no fee and no address.
  update(<DeliverySheet {...sheet} open={false} />);
  update(<DeliverySheet {...sheet} />);
  await userEvent.click(screen.getByRole('radio', { name: /^Retirada/ }));
  await press('Confirmar');
  expect(cart()).toMatchObject({
    deliveryType: 'pickup',
    deliveryFeeCents: 0,
    deliveryAddress: null,
  });
});

const feeByRules = 'Usar a taxa das suas regras: R$ 12,00';

test('an address without a CEP is offered the fee that the whole town pays', async () => {
  store.delivery = { localDelivery: { enabled: true, feeMode: 'fixed', feeCents: 12_00 } };
  // The parameters are unused, but they give the recorded calls a type, so that the request body
  // can be read below.
  const asked = vi.fn(async (_path: string, _request: RequestInit) =>
    Response.json({ options: [{ kind: 'local', available: true, priceCents: 12_00 }] }),
  );
  vi.stubGlobal('fetch', asked);
  show(<DeliverySheet {...sheet} />);
  await userEvent.click(screen.getByRole('radio', { name: /^Entrega/ }));
  // The fee of the rules is only a suggestion until this button is pressed. It appears after the
  // server has answered, hence findByRole.
  await userEvent.click(await screen.findByRole('button', { name: feeByRules }));
  // No CEP was typed, so the request carries that of the store.
  expect(JSON.parse(String(asked.mock.lastCall?.[1].body))).toMatchObject({ zipCode: '01310100' });
  await press('Confirmar (R$ 12,00)');
  expect(cart().deliveryFeeCents).toBe(12_00);
});

test('a store that has no CEP yet is offered its fixed fee', async () => {
  store.zipCode = '';
  const localDelivery = { enabled: true, feeMode: 'fixed', feeCents: 12_00 };
  store.delivery = { localDelivery };
  show(<DeliverySheet {...sheet} />);
  await userEvent.click(screen.getByRole('radio', { name: /^Entrega/ }));
  // The stubbed server offers no option, so these R$ 12,00 come from the settings. The button is
  // there without waiting for an answer.
  await press(feeByRules);
  await press('Confirmar (R$ 12,00)');
  expect(cart().deliveryFeeCents).toBe(12_00);
});

test('a colleague is credited by id, oneself by none', async () => {
  vi.stubGlobal('fetch', async () =>
    Response.json([
      { userId, name: 'Helena', role: 'owner' },
      { userId: 'caio', name: 'Caio', role: 'seller' },
    ]),
  );
  show(<SellerSheet {...sheet} />);
  // Caio appears once the team has loaded. Before that, the list holds only Helena.
  await userEvent.click(await screen.findByRole('button', { name: /Caio/ }));
  expect(cart().sellerId).toBe('caio');
  await press(/Helena/);
  // Helena is the signed-in user, so choosing her stores null instead of her id.
  expect(cart().sellerId).toBeNull();
});

test('an option is handed on once, after the sheet was told to close', async () => {
  store.permitted = false;
  // The check inside the callback proves the order: closing must have been requested before the
  // option is handed on.
  const chosen = vi.fn(() => expect(closed).toHaveBeenCalled());
  show(<MoreOptionsSheet {...sheet} onAction={chosen} />);
  expect(screen.queryByText('Adicionar desconto')).toBeNull();
  await press(/Condicional/);
  // Straight after the press, the option has not been handed on yet, so the next line has to wait
  // for it.
  expect(chosen).not.toHaveBeenCalled();
  await waitFor(() => expect(chosen).toHaveBeenCalledExactlyOnceWith('conditional'));
});
