// @vitest-environment happy-dom
import { changedMeanwhileCode, seenHeader } from '@torvi/contracts';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { api, authEvents, markNewSession } from './client.ts';
import { ApiError, errorMessage } from './errors.ts';
import { apiPath, apiUrl } from './url.ts';

const fetched = vi.fn<typeof fetch>();
const signedOut = vi.fn();

beforeEach(() => {
  vi.stubGlobal('fetch', fetched);
  authEvents.addEventListener('unauthenticated', signedOut);
});
afterEach(() => {
  authEvents.removeEventListener('unauthenticated', signedOut);
  vi.unstubAllGlobals();
  vi.resetAllMocks();
});

function answer(status: number, body: unknown = null, headers: Record<string, string> = {}) {
  const text = typeof body === 'string' || body === null ? body : JSON.stringify(body);
  fetched.mockResolvedValueOnce(new Response(text, { status, headers }));
}

const failureOf = (call: Promise<unknown>) => call.catch((error: unknown) => error);
const sessionGone = { error: { code: 'UNAUTHENTICATED', message: 'Entre de novo.' } };

test('an address carries only the members that say something', () => {
  expect(
    apiUrl('products', { a: '', b: null, c: undefined, d: 0, e: false, f: ['x', 'y z'] }),
  ).toBe(`${location.origin}/api/products?d=0&e=false&f=x%2Cy+z`);
  expect(apiUrl('/products', { q: '' })).toBe(`${location.origin}/api/products`);
});

test.each(['../auth/me', '..', 'a?b#c'])('the id "%s" cannot leave its place in a path', (id) => {
  const path = apiPath`/products/${id}`;
  expect(new URL(path, 'https://api.example').pathname).toMatch(/^\/products\/[^/]+$/);
});

test.each([
  { status: 204, body: null, result: undefined },
  { status: 200, body: '', result: undefined },
  { status: 200, body: { id: '1' }, result: { id: '1' } },
])('an answer $status with $body gives $result', async ({ status, body, result }) => {
  answer(status, body);
  expect(await api.get('/x')).toEqual(result);
});

test('a page is no answer, not even before the server has ever answered', async () => {
  const headers = { 'content-type': 'text/html; charset=utf-8' };
  fetched.mockResolvedValueOnce(new Response('<h1>Wi-Fi do shopping</h1>', { headers }));
  expect(await failureOf(api.post('/customers', {}))).toMatchObject({ status: 0 });
});

test('a failure carries status, code, message and field messages', async () => {
  const fields = { email: 'Já existe uma conta com este e-mail' };
  answer(409, { error: { code: 'CONFLICT', message: 'E-mail em uso.', details: { fields } } });
  const conflict = await failureOf(api.post('/auth/signup', {}));
  expect(conflict).toBeInstanceOf(ApiError);
  expect(conflict).toMatchObject({ status: 409, code: 'CONFLICT', fields });

  answer(500, '<h1>Bad gateway</h1>');
  expect(await failureOf(api.get('/x'))).toMatchObject({
    status: 500,
    code: 'INTERNAL',
    message: 'Erro inesperado. Tente novamente.',
    fields: {},
  });
});

test.each([
  { call: 'a question', ask: () => api.get('/x') },
  { call: 'a download', ask: () => api.download('/x') },
])('$call to a server out of reach has status 0 and signs nobody out', async ({ ask }) => {
  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  expect(await failureOf(ask())).toMatchObject({
    status: 0,
    message: 'Sem conexão com o servidor. Verifique sua internet.',
  });
  expect(signedOut).not.toHaveBeenCalled();
});

test('a write names what its user saw, and after a refusal what is true now', async () => {
  const saw = { '/bills/1': { status: 'open', paidAt: undefined } };
  const seen = { '/bills/1': { status: 'open', paidAt: null } };
  const now = { '/bills/1': { status: 'paid', paidAt: '2026-03-02' } };
  const error = { code: changedMeanwhileCode, message: 'Mudou', details: { seen: now } };
  answer(409, { error });
  await failureOf(api.post('/bills/1/pay', { cents: 5 }, { seen: saw }));
  // The second tap of a double tap: nobody has read the refusal yet.
  answer(409, { error });
  await failureOf(api.post('/bills/1/pay', { cents: 5 }, { seen: saw }));
  const clock = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 2_000);
  onTestFinished(() => clock.mockRestore());
  answer(204);
  await api.post('/bills/1/pay', { cents: 5 }, { seen: saw });
  answer(204);
  await api.del('/bills/1', { seen: saw });

  const [first, secondTap, second, deletion] = fetched.mock.calls.map(([, init]) => init);
  expect(JSON.parse(String(first?.body))).toEqual({ cents: 5, seen });
  expect(JSON.parse(String(secondTap?.body))).toEqual({ cents: 5, seen });
  expect(JSON.parse(String(second?.body))).toEqual({ cents: 5, seen: now });
  const header = new Headers(deletion?.headers).get(seenHeader) ?? '';
  expect(JSON.parse(decodeURIComponent(header))).toEqual(seen);
});

test('after a refusal, each value counts as seen, whatever the user corrects', async () => {
  const path = '/purchases/1';
  const error = { code: changedMeanwhileCode, message: 'Mudou' };
  answer(409, { error: { ...error, details: { seen: { [path]: { skirts: 2, shirts: 3 } } } } });
  await failureOf(api.post(path, {}, { seen: { [path]: { skirts: 0, shirts: 0 } } }));
  const clock = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 2_000);
  onTestFinished(() => clock.mockRestore());
  answer(204);
  // The user has counted the skirts again, so only the shirts still have the old value.
  await api.post(
    path,
    {},
    { seen: { [path]: { skirts: 2, shirts: 0 }, '/purchases/2': { no: 0 } } },
  );
  expect(JSON.parse(String(fetched.mock.lastCall?.[1]?.body))).toEqual({
    seen: { [path]: { skirts: 2, shirts: 3 }, '/purchases/2': { no: 0 } },
  });
});

test('an aborted call fails with its abort', async () => {
  const abort = new AbortController();
  fetched.mockImplementationOnce(async (_url, init) => {
    abort.abort();
    throw init?.signal?.reason;
  });
  const failure = await failureOf(api.get('/x', {}, { signal: abort.signal }));
  expect(failure).not.toBeInstanceOf(ApiError);
});

test('the end of the session is announced, unless the call is silent or older than a new one', async () => {
  answer(401, sessionGone);
  await failureOf(api.get('/x', {}, { silent: true }));
  expect(signedOut).not.toHaveBeenCalled();

  answer(401, sessionGone);
  const late = failureOf(api.get('/x'));
  markNewSession();
  await late;
  expect(signedOut).not.toHaveBeenCalled();

  answer(401, sessionGone);
  await failureOf(api.get('/x'));
  expect(signedOut).toHaveBeenCalledOnce();
});

test.each([
  { header: "attachment; filename*=UTF-8''relat%C3%B3rio.csv", name: 'relatório.csv' },
  { header: 'attachment; filename="desconto-50%.csv"', name: 'desconto-50%.csv' },
  { header: 'attachment; filename="a.csv"; filename*=UTF-8\'\'b.csv', name: 'a.csv' },
  { header: 'attachment', name: 'arquivo' },
])('a download with "$header" is saved as $name', async ({ header, name }) => {
  let saved = '';
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    saved = this.download;
  });
  answer(200, 'a;b', { 'content-disposition': header });
  await api.download('/exports/x');
  expect(saved).toBe(name);
});

test('every failure has a text for the user, also one that was worded for developers', () => {
  expect(errorMessage('x')).toBe('Algo deu errado. Tente novamente.');
  expect(errorMessage(new TypeError('x is undefined'), 'Não foi salvo.')).toBe('Não foi salvo.');
  expect(errorMessage(new Error('Sem estoque'))).toBe('Sem estoque');
});
