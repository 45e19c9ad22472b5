// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, renderHook, waitFor } from '@testing-library/react';
import type { CatalogSettings } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { catalogQuery, useCatalog } from '../api/catalog.ts';
import { useCatalogSection } from './useCatalogSection.ts';

const patch = vi.hoisted(() => vi.fn());
vi.mock('#core/api/client.ts', () => ({ api: { patch, get: () => new Promise(() => {}) } }));
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));
afterEach(cleanup);

const textsOf = ({ headline, whatsapp, closedMessage }: CatalogSettings) => ({
  headline: headline ?? '',
  whatsapp: whatsapp ?? '',
  closedMessage: closedMessage ?? '',
});

const stored = {
  headline: 'Moda fitness',
  whatsapp: '11988887777',
  closedMessage: null,
  instagram: 'lojaflor',
} as CatalogSettings;

const useSection = () => useCatalogSection(useCatalog().data ?? stored, textsOf);

function open() {
  const client = createQueryClient();
  /** The record was read again, and the page had a moment to hear of it. */
  const show = (catalog: CatalogSettings) =>
    act(async () => {
      client.setQueryData(catalogQuery.queryKey, catalog);
      await new Promise((resolve) => setTimeout(resolve));
    });
  client.setQueryData(catalogQuery.queryKey, stored);
  const wrapper = ({ children }: { children: ReactNode }) => (
    <MemoryRouter>
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    </MemoryRouter>
  );
  return { show, page: renderHook(useSection, { wrapper }).result };
}

test('two devices change the catalogue, and each sends only what its user has changed', async () => {
  const { show, page } = open();
  const whatsapp = '11977776666';
  await show({ ...stored, whatsapp });
  expect(page.current.form.values.whatsapp).toBe(whatsapp);
  expect(page.current.state.isDirty).toBe(false);

  act(() => page.current.form.set({ headline: 'Moda que acompanha seu ritmo' }));
  const elsewhere = { ...stored, whatsapp, headline: 'Moda praia', closedMessage: 'Já voltamos' };
  await show(elsewhere);
  expect(page.current.form.values).toEqual({
    headline: 'Moda que acompanha seu ritmo',
    whatsapp,
    closedMessage: 'Já voltamos',
  });

  let answer = (_catalog: CatalogSettings) => {};
  patch.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  act(() => page.current.state.onSave());
  await waitFor(() => expect(patch).toHaveBeenCalled());
  expect(patch).toHaveBeenCalledWith('/catalog', { headline: 'Moda que acompanha seu ritmo' });
  // Until the answer is there, whoever leaves the page is asked about it.
  expect(page.current.state).toMatchObject({ isDirty: true, isSaving: true });

  await act(async () => answer({ ...elsewhere, headline: 'Moda que acompanha seu ritmo' }));
  await waitFor(() => expect(page.current.state.isSaving).toBe(false));
  expect(page.current.state.isDirty).toBe(false);
  expect(page.current.form.values.closedMessage).toBe('Já voltamos');
});
