// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, renderHook, waitFor } from '@testing-library/react';
import { type Company, readSettings, type SessionRecord } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiError } from '#core/api/errors.ts';
import { meKey } from '#core/platform/pageOwner.ts';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useSettingsSection } from './useSettingsSection.ts';

const api = vi.hoisted(() => {
  const get = vi.fn();
  return { get, getForSave: get, patch: vi.fn() };
});
const { get, patch } = api;
vi.mock('#core/api/client.ts', () => ({ api }));
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));
vi.mock('#core/session/AuthProvider.tsx', async () => {
  const { useQuery } = await import('@tanstack/react-query');
  return {
    useMe: () =>
      useQuery<SessionRecord>({
        queryKey: ['me'],
        queryFn: () => new Promise(() => {}),
        enabled: false,
      }).data,
  };
});
afterEach(cleanup);

const user = { id: 'helena' };
/** Request options that let the server refuse a change of an outdated record. */
const merged = { seen: { '/company': { '*': expect.any(String) } } };

function company(stored: Parameters<typeof readSettings>[0], id = 'norte') {
  return { id, settings: readSettings(stored) } as Company;
}

function open<Form>(useForm: () => Form) {
  const client = createQueryClient();
  /** Stores a newly loaded session, and waits until the page has rendered it. */
  const show = (store: Company) =>
    act(async () => {
      client.setQueryData(meKey, { user, company: store });
      await new Promise((resolve) => setTimeout(resolve));
    });
  client.setQueryData(meKey, { user, company: company({}) });
  get.mockImplementation(async () => client.getQueryData<SessionRecord>(meKey)?.company);
  const wrapper = ({ children }: { children: ReactNode }) => (
    <MemoryRouter>
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    </MemoryRouter>
  );
  return { client, show, page: renderHook(useForm, { wrapper }).result };
}

test('a page sends only what was changed on it, and follows the rest', async () => {
  const { client, show, page } = open(() =>
    useSettingsSection('payment', { fields: ['methods', 'pix'] }),
  );
  const pix = { ...page.current.form.values.pix, key: 'pix@loja.example' };
  act(() => page.current.form.set({ pix }));
  await show(company({ payment: { methods: [], online: { enabled: true } } }));
  expect(page.current.form.values).toEqual({ methods: [], pix });
  expect(page.current.state.isDirty).toBe(true);

  const stored = company({ payment: { methods: [], pix, online: { enabled: true } } });
  patch.mockResolvedValueOnce(stored);
  act(() => page.current.state.onSave());
  await waitFor(() => expect(page.current.state.isDirty).toBe(false));
  expect(patch).toHaveBeenCalledWith('/company/settings/payment', { pix }, merged);
  expect(client.getQueryData(meKey)).toEqual({ user, company: stored });
});

test('what others have stored since the page heard of it stays', async () => {
  const { page } = open(() => useSettingsSection('payment', { fields: ['methods', 'pix'] }));
  const { methods } = page.current.form.values;
  const withFee = (id: string, feePercent: number, of = methods) =>
    of.map((method) => (method.id === id ? { ...method, feePercent } : method));
  act(() => page.current.form.set({ methods: withFee('debit', 2) }));
  const elsewhere = withFee('credit', 3).reverse();
  get.mockResolvedValueOnce(company({ payment: { methods: elsewhere } }));
  const together = withFee('debit', 2, elsewhere);
  patch.mockResolvedValueOnce(company({ payment: { methods: together } }));
  act(() => page.current.state.onSave());
  await waitFor(() => expect(page.current.form.values.methods).toEqual(together));
  expect(patch).toHaveBeenLastCalledWith(
    '/company/settings/payment',
    { methods: together },
    merged,
  );
});

test('what a delivery costs is asked anew after its settings have changed', async () => {
  const { client, page } = open(() => useSettingsSection('delivery'));
  const quoted = ['shipping', 'simulate', { zipCode: '01310-100' }];
  client.setQueryData(quoted, { options: [] });
  const pickup = { ...page.current.form.values.pickup, enabled: false };
  act(() => page.current.form.set({ pickup }));
  patch.mockResolvedValueOnce(company({ delivery: { pickup } }));
  act(() => page.current.state.onSave());
  await waitFor(() => expect(client.getQueryState(quoted)?.isInvalidated).toBe(true));
});

test('a refusal stands at its field, and the work stays', async () => {
  const { page } = open(() => useSettingsSection('pricing'));
  act(() => page.current.form.set({ taxPercent: 59 }));
  const fields = { taxPercent: 'Confira o imposto' };
  patch.mockRejectedValueOnce(new ApiError(422, { message: 'Revise', details: { fields } }));
  act(() => page.current.state.onSave());
  await waitFor(() => expect(page.current.form.errors).toEqual(fields));
  expect(page.current.form.values.taxPercent).toBe(59);
  expect(page.current.state.isDirty).toBe(true);
});

test('a late answer leaves the store alone that is open by then', async () => {
  const { client, show, page } = open(() => useSettingsSection('general'));
  let answer = (_stored: Company) => {};
  patch.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  act(() => page.current.state.onSave());
  await waitFor(() =>
    expect(patch).toHaveBeenCalledWith('/company/settings/general', expect.anything(), merged),
  );

  const other = company({}, 'sul');
  await show(other);
  await act(async () => answer(company({ general: { currency: 'USD' } })));
  expect(client.getQueryData(meKey)).toEqual({ user, company: other });
});
