// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, renderHook, waitFor } from '@testing-library/react';
import type { CatalogBanner, CatalogSettings } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import type { ReactNode } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { catalogQuery, useCatalog } from '../api/catalog.ts';
import { identityOf } from './identity/identityForm.ts';
import { storeDataOf } from './storeData/storeData.ts';
import { useCatalogSection } from './useCatalogSection.ts';

/**
 * Vitest moves `vi.mock` above the imports, so the object that its factory returns must exist even
 * earlier, which `vi.hoisted` ensures.
 */
const api = vi.hoisted(() => {
  const get = vi.fn();
  // Both ways of reading share one mock, so a test sets the server's catalogue once for normal
  // reads and for those made while saving.
  return { get, getForSave: get, patch: vi.fn() };
});
vi.mock('#core/api/client.ts', () => ({ api }));
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));
beforeEach(() => {
  vi.spyOn(toast, 'success');
  // The mocked server doesn't answer until a test sets the stored catalogue.
  api.get.mockReturnValue(new Promise(() => {}));
});
/** Request options that let the server refuse a change of an outdated catalogue. */
const merged = { seen: { '/catalog': { '*': expect.any(String) } } };

// Resetting also clears the recorded calls, which the tests count. It removes the stubs as well,
// so they are set up before each test.
afterEach(() => {
  cleanup();
  vi.resetAllMocks();
});

/**
 * A small selector for the tests that don't depend on a real section. It covers one text that
 * starts out null.
 */
const textsOf = ({ headline, whatsapp, closedMessage }: CatalogSettings) => ({
  headline: headline ?? '',
  whatsapp: whatsapp ?? '',
  closedMessage: closedMessage ?? '',
});

/**
 * The cast allows a catalogue with just the fields that these tests read.
 */
const stored = {
  headline: 'Moda fitness',
  whatsapp: '11988887777',
  closedMessage: null,
  instagram: 'lojaflor',
} as CatalogSettings;

/**
 * Renders the hook for a section, chosen by its selector, on a page whose cache already holds
 * `before`. Each call creates its own query client, so two pages opened in one test share no
 * cache, only the mocked server.
 */
function open<Values extends object>(
  select: (catalog: CatalogSettings) => Values,
  before: CatalogSettings = stored,
) {
  const client = createQueryClient();
  /** Puts a newer catalogue into the cache and waits until the page shows it. */
  const show = (catalog: CatalogSettings) =>
    act(async () => {
      client.setQueryData(catalogQuery.queryKey, catalog);
      // The cache informs its observers in a later task, not synchronously. Waiting for a timer
      // inside `act` lets the new catalogue reach the hook before the test goes on.
      await new Promise((resolve) => setTimeout(resolve));
    });
  // Must happen before rendering, so that the first render finds the catalogue and the form starts
  // from it.
  client.setQueryData(catalogQuery.queryKey, before);
  const wrapper = ({ children }: { children: ReactNode }) => (
    <MemoryRouter>
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    </MemoryRouter>
  );
  const { result: page } = renderHook(
    () => useCatalogSection(useCatalog().data ?? before, select),
    { wrapper },
  );
  return { show, page };
}

test('two devices change the catalogue, and each sends only what its user has changed', async () => {
  const { show, page } = open(textsOf);
  const whatsapp = '11977776666';
  // Nothing has been edited yet, so the form must simply take over the new number. It must not
  // count as a change by this user, hence the check of `isDirty`.
  await show({ ...stored, whatsapp });
  expect(page.current.form.values.whatsapp).toBe(whatsapp);
  expect(page.current.state.isDirty).toBe(false);

  act(() => page.current.form.set({ headline: 'Moda que acompanha seu ritmo' }));
  // Both devices changed the headline, and the other one also set the closed message. The user's
  // own headline must survive, while the untouched closed message follows the server.
  const elsewhere = { ...stored, whatsapp, headline: 'Moda praia', closedMessage: 'Já voltamos' };
  await show(elsewhere);
  expect(page.current.form.values).toEqual({
    headline: 'Moda que acompanha seu ritmo',
    whatsapp,
    closedMessage: 'Já voltamos',
  });

  // Keeps the `resolve` function of the pending request, so that the test can look at the state
  // during the save and decide when the server answers.
  let answer = (_catalog: CatalogSettings) => {};
  api.get.mockResolvedValue(elsewhere);
  api.patch.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  act(() => page.current.state.onSave());
  await waitFor(() => expect(api.patch).toHaveBeenCalled());
  // The number and the closed message differ from what the page first read, but this user changed
  // neither, so they must not be sent.
  expect(api.patch).toHaveBeenCalledWith(
    '/catalog',
    { headline: 'Moda que acompanha seu ritmo' },
    merged,
  );
  // While the request runs, `isDirty` stays true, so that users who leave the page are asked to confirm.
  expect(page.current.state).toMatchObject({ isDirty: true, isSaving: true });

  await act(async () => answer({ ...elsewhere, headline: 'Moda que acompanha seu ritmo' }));
  await waitFor(() => expect(page.current.state.isSaving).toBe(false));
  expect(page.current.state.isDirty).toBe(false);
  expect(page.current.form.values.closedMessage).toBe('Já voltamos');
});

const banner = (id: string, title: string | null = null): CatalogBanner => ({
  id,
  imageUrl: `https://loja.example/${id}.webp`,
  mediaId: id,
  title,
  link: null,
});
const hours = (weekday: number, open: string) => ({ weekday, open, close: '18:00' });

// For lists, sending the user's version as it stands would undo what the other device saved. Both
// halves of the test expect the user's edit to be applied to the newest list instead.
test('lists keep what another device has saved since the page read them', async () => {
  const before = {
    ...stored,
    banners: [banner('a'), banner('b')],
    businessHours: [hours(1, '09:00'), hours(2, '09:00')],
    primaryColor: '#0A875D',
    accentColor: '#FFB81C',
  } as CatalogSettings;
  // Compared with `before`, the other device has given banner b a title, added banner c, opened
  // earlier on Monday and added Saturday.
  const elsewhere = {
    ...before,
    banners: [banner('a'), banner('b', 'Verão'), banner('c')],
    businessHours: [hours(1, '08:00'), hours(2, '09:00'), hours(6, '10:00')],
  };
  api.get.mockResolvedValue(elsewhere);
  // Answers like a server that stores the change on top of the newest catalogue.
  api.patch.mockImplementation(async (_path, changes) => ({ ...elsewhere, ...changes }));

  const look = open(identityOf, before).page;
  const { banners } = look.current.form.values;
  act(() => look.current.form.set({ banners: banners.toReversed() }));
  act(() => look.current.state.onSave());
  await waitFor(() => expect(toast.success).toHaveBeenCalledOnce());
  const [[, sent]] = api.patch.mock.calls as [[string, { banners: CatalogBanner[] }]];
  // The user's order of b before a wins, b keeps its new title, and the unknown c goes to the end.
  // A banner without a title is expected with an empty text, since null would read "a null".
  expect(sent.banners.map(({ id, title }) => `${id} ${title}`)).toEqual(['b Verão', 'a ', 'c ']);

  const { page } = open(storeDataOf, before);
  const week = page.current.form.values.businessHours;
  // The user closes Tuesday on a page that has seen neither the new Monday hours nor Saturday.
  // What is sent must lack Tuesday but keep both of those, as a flat list again.
  act(() => page.current.form.set({ businessHours: { ...week, 2: [] } }));
  act(() => page.current.state.onSave());
  // The second call, because the banners above were saved through the same mock.
  await waitFor(() => expect(api.patch).toHaveBeenCalledTimes(2));
  expect(api.patch).toHaveBeenLastCalledWith(
    '/catalog',
    { businessHours: [hours(1, '08:00'), hours(6, '10:00')] },
    merged,
  );
});

// Saving an unedited form must end without a request, and also without a success message that
// would suggest something was stored.
test('nobody is told of a save when there was nothing to send', async () => {
  const { page } = open(textsOf);
  act(() => page.current.state.onSave());
  await waitFor(() => expect(page.current.state.isSaving).toBe(false));
  expect(api.patch).not.toHaveBeenCalled();
  expect(toast.success).not.toHaveBeenCalled();
});
