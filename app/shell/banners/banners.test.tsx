// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { ConfirmProvider } from '@torvi/ui';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { BannerStrip } from './BannerStrip.tsx';

const session = vi.hoisted(() => ({ me: {} }));
vi.mock('#core/session/AuthProvider.tsx', () => ({ useAuth: () => session }));

function openWith(changes: object) {
  cleanup();
  const calm = {
    user: { emailVerified: true },
    companies: [],
    impersonation: null,
    announcements: [],
  };
  session.me = { ...calm, ...changes };
  render(
    <QueryClientProvider client={new QueryClient()}>
      <MemoryRouter>
        <ConfirmProvider>
          <BannerStrip />
        </ConfirmProvider>
      </MemoryRouter>
    </QueryClientProvider>,
  );
  return shown();
}

const shown = () => screen.queryAllByRole('status').map(({ textContent }) => textContent?.trim());
const news = (...ids: string[]) =>
  ids.map((id) => ({ id, level: 'info', title: `Novidade ${id}`, body: 'para você.' }));

afterEach(() => {
  cleanup();
  sessionStorage.clear();
  vi.restoreAllMocks();
});

test('a closed banner stays closed, the others and later ones show', async () => {
  sessionStorage.setItem('tv.banners', '{broken');
  const user = { emailVerified: false, email: 'ana@loja.example' };
  expect(openWith({ user, announcements: news('1', '2') })).toEqual([
    'Confirme seu e-mail (ana@loja.example) para proteger sua conta. Reenviar link',
    'Novidade 1 para você.',
    'Novidade 2 para você.',
  ]);

  for (const _ of ['e-mail', 'first news']) {
    await userEvent.click(screen.getAllByRole('button', { name: 'Fechar aviso' })[0] as Element);
  }
  expect(shown()).toEqual(['Novidade 2 para você.']);
  expect(openWith({ user, announcements: news('1', '2', '3') })).toEqual([
    'Novidade 2 para você.',
    'Novidade 3 para você.',
  ]);
});

test('the most urgent comes first, and the day of the deletion is that of the shop', () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const texts = openWith({
    impersonation: { adminName: 'Paula', expiresAt: new Date(2025, 2, 9, 8, 5).toISOString() },
    company: { deletionScheduledFor: '2025-03-10T02:30:00Z', timezone: 'America/Noronha' },
  });
  expect(texts).toEqual([
    'Modo suporte: Paula está acessando esta conta até 08:05. Encerrar acesso',
    expect.stringMatching(/^Você está sem internet/),
    'Exclusão da loja agendada para 10/03/2025. Cancelar exclusão',
  ]);
  expect(screen.queryByRole('button', { name: 'Fechar aviso' })).toBeNull();
});
