import type {
  AuditEntry,
  DuplicateDocument,
  PagedList,
  Supplier,
  SupplierDetails,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();

async function add(call: Device, supplier: object): Promise<Supplier> {
  return (await call<Supplier>('POST /suppliers', supplier)).body;
}

async function namesOf(call: Device, query: Record<string, string>): Promise<string[]> {
  const address = `GET /suppliers?${new URLSearchParams(query)}`;
  return (await call<PagedList<Supplier>>(address)).body.items.map(({ name }) => name);
}

test('a supplier is kept in one form and found however it is typed', async () => {
  const call = await shop.signedIn();
  const saved = await add(call, {
    name: ' Ateliê Pôr do Sol ',
    document: '12.abc.345/01de-35',
    whatsapp: '(48) 99999-1234',
    zipCode: '88010-000',
    state: 'sc',
    contactName: 'Íris',
    city: 'Florianópolis',
    notes: ' ',
  });
  expect(saved).toMatchObject({
    name: 'Ateliê Pôr do Sol',
    document: '12ABC34501DE35',
    documentFormatted: '12.ABC.345/01DE-35',
    whatsapp: '5548999991234',
    zipCode: '88010000',
    state: 'SC',
    notes: null,
    isActive: true,
  });
  for (const q of ['atelie sol', '12.abc.345/01', '12abc345', 'iris', 'florianopolis']) {
    expect(await namesOf(call, { q }), q).toEqual(['Ateliê Pôr do Sol']);
  }

  // A change leaves fields that weren't sent as they are.
  await call(`PATCH /suppliers/${saved.id}`, { isActive: false });
  const { body } = await call<SupplierDetails>(`GET /suppliers/${saved.id}`);
  expect(body).toMatchObject({ ...saved, isActive: false });
  expect(await namesOf(call, { q: 'atelie', active: 'true' })).toEqual([]);
});

test('a document that another supplier has is saved only on purpose', async () => {
  const call = await shop.signedIn();
  const first = await add(call, { name: 'Matriz', document: '529.982.247-25' });
  const branch = { name: 'Filial', document: '52998224725' };
  const { status, body } = await call('POST /suppliers', branch);
  expect(status).toBe(409);
  expect(body.error.details).toEqual({
    reason: 'DUPLICATE_DOCUMENT',
    duplicates: [{ id: first.id, name: 'Matriz' }],
  } satisfies DuplicateDocument);

  const { id } = await add(call, { ...branch, allowDuplicate: true });
  // The user has already confirmed this duplicate, so later changes don't ask again.
  const change = { ...branch, notes: 'Entrega às terças' };
  expect((await call(`PATCH /suppliers/${id}`, change)).status).toBe(200);
});

test('a deleted supplier is out of the list until it comes back, and the log tells of it', async () => {
  const call = await shop.signedIn();
  const { id, name } = await add(call, { name: 'Tecidos da Vila' });
  await call(`DELETE /suppliers/${id}`);
  expect(await namesOf(call, { q: name })).toEqual([]);
  expect(await namesOf(call, { deleted: 'true' })).toEqual([name]);
  expect((await call(`PATCH /suppliers/${id}`, { name: 'Outro' })).status).toBe(404);

  await call(`POST /suppliers/${id}/restore`);
  expect(await namesOf(call, { q: name })).toEqual([name]);
  const log = (await call<PagedList<AuditEntry>>('GET /audit?')).body.items;
  expect(log.slice(0, 3).map(({ action, summary }) => [action, summary])).toEqual([
    ['supplier.restored', name],
    ['supplier.deleted', name],
    ['supplier.created', name],
  ]);
});

test('sellers and other stores see no suppliers', async () => {
  const owner = await shop.signedIn();
  const { id } = await add(owner, { name: 'Só desta loja' });
  const seller = await shop.signedIn('vendas@loja.example');
  const calls = ['GET /suppliers', `GET /suppliers/${id}`, `DELETE /suppliers/${id}`];
  for (const address of calls) expect((await seller(address)).status, address).toBe(403);

  const { companies } = (await owner<{ companies: { id: string }[] }>('GET /auth/me')).body;
  await owner('POST /auth/switch-company', { companyId: companies[1]?.id });
  expect((await owner(`GET /suppliers/${id}`)).status).toBe(404);
  expect((await owner(`POST /suppliers/${id}/restore`)).status).toBe(404);
});
