// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { NotificationRecord } from '@torvi/contracts';
import { MemoryRouter, useLocation } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '#core/api/client.ts';
import { usePrivacyStore } from '#core/money/usePrivacyStore.ts';
import { NotificationItem } from './NotificationItem.tsx';
import { useOpenNotification } from './useOpenNotification.ts';

vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { timezone: 'America/Sao_Paulo' } }),
}));

const post = vi.spyOn(api, 'post').mockRejectedValue(new Error('no connection'));
const openWindow = vi.spyOn(window, 'open').mockReturnValue(null);
const notification: NotificationRecord = {
  id: 'n1',
  type: 'system',
  title: 'Repasse de R$ 80,00',
  body: null,
  link: null,
  readAt: null,
  createdAt: '2025-03-04T12:00:00Z',
};

function show(changes: object) {
  render(
    <QueryClientProvider client={new QueryClient()}>
      <MemoryRouter initialEntries={['/notificacoes']}>
        <Row n={{ ...notification, ...changes }} />
      </MemoryRouter>
    </QueryClientProvider>,
  );
  return screen.getByRole('button');
}

function Row({ n }: { n: NotificationRecord }) {
  const { pathname } = useLocation();
  return (
    <>
      <NotificationItem n={n} onOpen={useOpenNotification()} />
      <output>{pathname}</output>
    </>
  );
}

beforeEach(() => vi.clearAllMocks());
afterEach(cleanup);

const page = 'https://example.com/novidades';
test.each([
  { opened: { link: '/pedidos/o1' }, leadsTo: '/pedidos/o1', tabs: [], isMarked: true },
  { opened: { link: page }, leadsTo: '/notificacoes', tabs: [page], isMarked: true },
  { opened: { readAt: '2025-03-04' }, leadsTo: '/notificacoes', tabs: [], isMarked: false },
])('opening $opened', async ({ opened, leadsTo, tabs, isMarked }) => {
  await userEvent.click(show(opened));
  expect(screen.getByText(leadsTo, { selector: 'output' })).toBeDefined();
  expect(openWindow.mock.calls.map(([address]) => address)).toEqual(tabs);
  expect(post.mock.calls.map(([path]) => path)).toEqual(isMarked ? ['/notifications/n1/read'] : []);
});

test('kinds this app does not know are plain notices, and hidden amounts stay hidden', () => {
  usePrivacyStore.setState({ hidden: true });
  expect(show({ type: 'survey' }).textContent).toMatch(/^Repasse de R\$ ••••.*Aviso$/);
});
