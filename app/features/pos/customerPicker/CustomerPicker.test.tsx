// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import type { CartCustomer } from '../cart/sale.ts';
import { CustomerPicker } from './CustomerPicker.tsx';
import { draftFromSearch, emptyDraft } from './newCustomerDraft.ts';

vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));

const ana = { id: 'ana', name: 'Ana', phone: '5511987654321', email: null, balanceCents: -45_00 };
const rui = { id: 'rui', name: 'Rui', phone: null, email: 'rui@loja.example', balanceCents: 10_00 };
const onSale = ({ id, name, phone, balanceCents }: CartCustomer) => ({
  id,
  name,
  phone,
  balanceCents,
  address: expect.anything(),
});
const picked = vi.fn();
const closed = vi.fn();
/** Id of the customer who already has the phone number that is saved next. Null: the number is free. */
let phoneOwner: string | null;
/** Promise that the fake server awaits before it answers a write. */
let turn: Promise<void>;

beforeEach(() => {
  phoneOwner = null;
  turn = Promise.resolve();
  picked.mockReset();
  closed.mockReset();
  vi.stubGlobal('fetch', async (address: string, { method, body }: RequestInit) => {
    if (method === 'GET') {
      const isSimilar = address.includes('q=ruy');
      const items = address.includes('q=ru') ? [rui] : [ana, rui];
      return Response.json({
        items,
        page: 1,
        total: items.length,
        ...(isSimilar && { isSimilar }),
      });
    }
    await turn;
    if (!phoneOwner) {
      return Response.json({ id: 'new', balanceCents: 0, ...JSON.parse(String(body)) });
    }
    const details = { existingId: phoneOwner };
    return Response.json(
      { error: { code: 'CONFLICT', message: 'Este telefone já é de outro cliente.', details } },
      { status: 409 },
    );
  });
  render(
    <QueryClientProvider client={createQueryClient()}>
      <CustomerPicker open onOpenChange={closed} selected={null} onSelect={picked} />
    </QueryClientProvider>,
  );
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

const press = (name: string) => userEvent.click(screen.getByRole('button', { name }));

async function register(name: string) {
  await press('Cadastrar novo cliente');
  await userEvent.type(screen.getByRole('textbox', { name: /Nome/ }), name);
  await press('Salvar e usar');
}

test('the rows tell who owes, and one of them joins the sale', async () => {
  const row = await screen.findByRole('button', { name: /Ana/ });
  expect(row.textContent).toContain('(11) 98765-4321Deve R$ 45,00');
  expect(screen.getByRole('button', { name: /Rui/ }).textContent).toContain('Crédito R$ 10,00');
  await userEvent.click(row);
  expect(picked).toHaveBeenCalledExactlyOnceWith(onSale(ana));
  expect(closed).toHaveBeenCalledWith(false);
});

test('Enter takes the only customer that is found, without waiting for the list', async () => {
  const field = await screen.findByRole('searchbox');
  await userEvent.type(field, '{Enter}u{Enter}');
  await screen.findByRole('button', { name: /Rui/ });
  expect(picked).not.toHaveBeenCalled();
  await userEvent.type(field, '{Backspace}ruy{Enter}');
  await screen.findByText('Resultados parecidos:');
  expect(picked).not.toHaveBeenCalled();
  // The server finds letters anywhere in a name, but Enter needs whole words.
  await userEvent.type(field, '{Backspace}a{Enter}');
  await vi.waitFor(() => expect(screen.queryByText('Resultados parecidos:')).toBeNull());
  await screen.findByRole('button', { name: /Rui/ });
  expect(picked).not.toHaveBeenCalled();
  await userEvent.type(field, '{Backspace}{Enter}');
  await vi.waitFor(() => expect(picked).toHaveBeenCalledExactlyOnceWith(onSale(rui)));
});

test('a new customer joins the sale', async () => {
  await register('Bia');
  await vi.waitFor(() =>
    expect(picked).toHaveBeenCalledWith(
      onSale({ id: 'new', name: 'Bia', phone: null, balanceCents: 0 }),
    ),
  );
});

test.each([
  { phone: 'new', owner: null },
  { phone: 'taken', owner: 'ana' },
])('who was given up for another customer does not join the sale: phone $phone', async (late) => {
  let answer = () => {};
  turn = new Promise((resolve) => {
    answer = resolve;
  });
  phoneOwner = late.owner;
  await screen.findByRole('button', { name: /Ana/ });
  await register('Bia');
  await press('Voltar');
  await userEvent.type(screen.getByRole('searchbox'), 'Carla');
  answer();
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(picked).not.toHaveBeenCalled();
  expect(closed).not.toHaveBeenCalled();

  phoneOwner = null;
  await press('Cadastrar novo cliente');
  await press('Salvar e usar');
  await vi.waitFor(() =>
    expect(picked).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ name: 'Carla' })),
  );
});

test('a phone that is taken gives its owner when she is on screen, else the reason', async () => {
  await screen.findByRole('button', { name: /Ana/ });
  phoneOwner = 'somebody else';
  await register('Bia');
  expect((await screen.findByRole('alert')).textContent).toBe(
    'Este telefone já é de outro cliente.',
  );
  expect(picked).not.toHaveBeenCalled();

  phoneOwner = 'ana';
  await press('Salvar e usar');
  await vi.waitFor(() => expect(picked).toHaveBeenCalledExactlyOnceWith(onSale(ana)));
});

test.each([
  { search: '+55 (11) 98765-4321', name: '', phone: '11987654321' },
  { search: 'Ana Souza', name: 'Ana Souza', phone: '' },
])('a new customer begins with what was searched: $search', ({ search, name, phone }) => {
  const draft = draftFromSearch(search, emptyDraft);
  expect(draft).toMatchObject({ name, phone });
  const corrected = { ...draft, name: 'Ana Lima' };
  expect(draftFromSearch(search, corrected)).toBe(corrected);
});
