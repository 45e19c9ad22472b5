import type { SessionRecord } from '@torvi/contracts';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { members } from '../accounts/members.ts';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();
afterEach(() => vi.useRealTimers());

async function ticketOf(call: Device): Promise<string> {
  return (await call<{ ticket: string }>('POST /events/ticket')).body.ticket;
}

/** Opens an event stream as a browser does, with only the ticket. Returns a function that reads the next message. */
async function listen(call: Device) {
  const page = new AbortController();
  onTestFinished(() => page.abort());
  const address = `${shop.api.url}/api/events?ticket=${await ticketOf(call)}`;
  const messages = read((await fetch(address, { signal: page.signal })).body);
  const next = async () => (await messages.next()).value;
  expect(await next()).toMatch(/^event: ready\ndata: {("quietMs":\d+)?}$/);
  return next;
}

async function* read(body: Response['body']) {
  const reader = body?.getReader();
  const decoder = new TextDecoder();
  let text = '';
  for (let part = await reader?.read(); part?.value; part = await reader?.read()) {
    const messages = (text + decoder.decode(part.value)).split('\n\n');
    text = messages.pop() ?? '';
    yield* messages;
  }
}

test('a booked change reaches everyone who has that store open', async () => {
  const owner = await shop.signedIn();
  const { company, companies } = (await owner<SessionRecord>('GET /auth/me')).body;
  const elsewhere = await shop.signedIn();
  const companyId = companies.find(({ id }) => id !== company?.id)?.id;
  await elsewhere('POST /auth/switch-company', { companyId });

  const seller = await listen(await shop.signedIn('vendas@loja.example'));
  const otherStore = await listen(elsewhere);
  await owner('PATCH /company', { name: '' });
  await owner('PATCH /company', { phone: '1122223333' });
  await elsewhere('PATCH /company', { phone: '1122223333' });
  shop.api.control.publish(company?.id ?? '', 'stock.low', {});
  expect(await seller()).toBe('event: company.updated\ndata: {}');
  expect(await seller()).toBe('event: stock.low\ndata: {}');
  expect(await otherStore()).toBe('event: company.updated\ndata: {}');
});

test('a ticket opens one stream', async () => {
  const ticket = await ticketOf(await shop.signedIn());
  const open = () => fetch(`${shop.api.url}/api/events?ticket=${ticket}`);
  const first = await open();
  expect(first.headers.get('content-type')).toBe('text/event-stream');
  expect((await open()).status).toBe(422);
  await first.body?.cancel();
  await vi.waitFor(() => expect(shop.api.control.listeningStores).toEqual([]));
});

test('a silent stream is kept alive', async () => {
  vi.useFakeTimers({ toFake: ['setInterval'] });
  const next = await listen(await shop.signedIn());
  vi.advanceTimersByTime(25_000);
  expect(await next()).toBe(':');
});

test('a stream ends with the sign-in, with the access and with the server', async () => {
  vi.useFakeTimers({ toFake: ['setInterval'] });
  const leaving = await shop.signedIn();
  const signedOut = await listen(leaving);
  await leaving('POST /auth/logout');
  vi.advanceTimersByTime(25_000);
  expect(await signedOut()).toBeUndefined();

  const seller = await shop.signedIn('vendas@loja.example');
  const dismissed = await listen(seller);
  const me = (await seller<SessionRecord>('GET /auth/me')).body;
  const [member] = members.find(shop.api.db, { userId: me.user.id });
  const owner = await shop.signedIn();
  await owner('POST /auth/switch-company', { companyId: member?.companyId });
  await owner(`PATCH /team/members/${member?.id}`, { status: 'disabled' });
  // This last event makes the page check what the user may still open.
  expect(await dismissed()).toBe('event: member.updated\ndata: {}');
  vi.advanceTimersByTime(25_000);
  expect(await dismissed()).toBeUndefined();

  const cut = await listen(await shop.signedIn());
  await shop.api.goAway();
  await expect(cut()).rejects.toThrow();
  await shop.api.comeBack();
});
