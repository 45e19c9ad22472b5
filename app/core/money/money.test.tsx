// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, render, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { meKey } from '../platform/pageOwner.ts';
import { Money } from './Money.tsx';
import { maskAmounts } from './maskAmounts.ts';
import { useHideValuesByDefault } from './useHideValuesByDefault.ts';
import { useMoney } from './useMoney.ts';
import { usePrivacyStore } from './usePrivacyStore.ts';

const session = vi.hoisted(() => ({ hideValuesByDefault: false }));
vi.mock('../session/AuthProvider.tsx', () => ({
  useMe: () => ({
    company: { settings: { general: { hideValuesByDefault: session.hideValuesByDefault } } },
  }),
}));

const isHidden = () => usePrivacyStore.getState().hidden;
const toggle = () => act(() => usePrivacyStore.getState().toggle());

beforeEach(() => usePrivacyStore.setState({ hidden: false }));
afterEach(cleanup);

test('hidden amounts all look the same, except those meant to be seen', () => {
  const { container } = render(
    <>
      <Money cents={0} />
      <Money cents={89_90} oldCents={99_90} />
      <Money cents={12_34} alwaysVisible />
    </>,
  );
  expect(container.textContent).toBe('R$ 0,00R$ 99,90 R$ 89,90R$ 12,34');
  toggle();
  expect(container.textContent).toBe('R$ ••••R$ ••••R$ 12,34');
  expect(localStorage.getItem('tv.privacy')).toBe('{"state":{"hidden":true},"version":0}');
});

test('amounts in texts carry their sign, and no line ends inside them', () => {
  const { result } = renderHook(useMoney);
  expect(result.current(-12_34)).toBe('\u2212\u00a0R$\u00a012,34');
  expect([12_34, 0].map((cents) => result.current(cents, { signed: true }))).toEqual([
    '+\u00a0R$\u00a012,34',
    'R$\u00a00,00',
  ]);
  const compact = result.current(-123_456_789, { compact: true });
  expect(compact).toBe('\u2212\u00a0R$\u00a01,2\u00a0mi');
  toggle();
  expect(result.current(-12_34)).toBe('R$ ••••');
});

test.each([
  ['Entraram R$ 1.250,00 e saíram R$ 12 mil.', 'Entraram R$ •••• e saíram R$ ••••.'],
  ['R$ 1,5 milhão', 'R$ ••••'],
  ['R$ 1,2 mi', 'R$ ••••'],
  ['R$\u00a02 bilhões em vendas', 'R$ •••• em vendas'],
  ['Faltam R$ 50.', 'Faltam R$ ••••.'],
  ['R$ 5 milhas, 3 peças', 'R$ •••• milhas, 3 peças'],
])('"%s" is masked as "%s"', (sentence, masked) => {
  expect(maskAmounts(sentence)).toBe(masked);
});

test('a store that hides its values does so once in a page, and later the switch counts', () => {
  const client = new QueryClient();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  function openFrame(hideValuesByDefault: boolean, updatedAt = Date.now()) {
    Object.assign(session, { hideValuesByDefault });
    client.setQueryData(meKey, null, { updatedAt });
    cleanup();
    renderHook(useHideValuesByDefault, { wrapper });
  }
  const yesterday = Date.now() - 24 * 60 * 60 * 1000;
  openFrame(false, yesterday);
  expect(isHidden()).toBe(false);
  openFrame(true);
  expect(isHidden()).toBe(true);
  toggle();

  openFrame(true);
  expect(isHidden()).toBe(false);
  openFrame(false);
  openFrame(true);
  expect(isHidden()).toBe(false);
});
