// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { CatalogSettings } from '@torvi/contracts';
import { ConfirmProvider } from '@torvi/ui';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { DomainSection } from './DomainSection.tsx';

/**
 * Cast because only the fields about the domain are filled in. The verification date keeps
 * useDomainCheck from starting a check on opening.
 */
const catalog = {
  customDomain: 'www.flor.example',
  customDomainVerifiedAt: '2026-03-05T12:00:00.000Z',
} as CatalogSettings;
/**
 * Vitest moves vi.mock calls above the imports, so the object their factory uses must be hoisted
 * too.
 */
const api = vi.hoisted(() => {
  // Serves as both get and getForSave, so one mockResolvedValue answers either call.
  const get = vi.fn();
  return { get, getForSave: get, patch: vi.fn(), post: vi.fn() };
});
vi.mock('#core/api/client.ts', () => ({ api }));
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { timezone: 'America/Sao_Paulo' } }),
}));
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));

test('a domain whose field is emptied is taken down only once that is confirmed', async () => {
  api.get.mockResolvedValue(catalog);
  api.patch.mockResolvedValue({ ...catalog, customDomain: null });
  const page = <DomainSection catalog={catalog} title="Domínio próprio" />;
  render(
    <QueryClientProvider client={createQueryClient()}>
      <ConfirmProvider>
        <RouterProvider router={createMemoryRouter([{ path: '*', element: page }])} />
      </ConfirmProvider>
    </QueryClientProvider>,
  );
  // findByRole waits, because the dialog's buttons appear only after a click.
  const press = async (name: string) =>
    userEvent.click(await screen.findByRole('button', { name }));

  await userEvent.clear(screen.getByRole('textbox', { name: 'Domínio' }));
  await press('Salvar');
  await screen.findByRole('alertdialog', { name: 'Remover o domínio próprio?' });
  await press('Cancelar');
  await waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull());
  // Checked once the dialog is gone, when the cancelled choice has been handled.
  expect(api.patch).not.toHaveBeenCalled();

  // The field is still empty after cancelling, so saving asks again.
  await press('Salvar');
  await press('Remover domínio');
  await waitFor(() => expect(api.patch).toHaveBeenCalled());
  // Searches the arguments of the last call for the body, whatever its position.
  expect(api.patch.mock.lastCall).toContainEqual({ customDomain: '' });
});
