// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import { connectToastOutlet, type ToastRequest } from '@torvi/ui';
import { MemoryRouter, useLocation } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useShareCatalogLink } from './useShareCatalogLink.ts';

const url = 'https://loja.example/mare-fit';
const session = vi.hoisted(() => ({ isPublished: true, canPublish: false }));
vi.mock('../session/AuthProvider.tsx', () => ({
  useMe: () => ({
    company: { name: 'Maré Fit' },
    catalog: { url: 'https://loja.example/mare-fit', isPublished: session.isPublished },
  }),
}));
vi.mock('../session/usePermission.ts', () => ({ usePermission: () => session.canPublish }));

let toasts: ToastRequest[] = [];
const copy = vi.fn<(text: string) => Promise<void>>();
const share = vi.fn<(content: ShareData) => Promise<void>>();

beforeEach(() => {
  toasts = [];
  connectToastOutlet({ show: (toast) => toasts.push(toast), dismiss: () => {} });
  Object.assign(session, { isPublished: true, canPublish: false });
  vi.stubGlobal('navigator', { clipboard: { writeText: copy }, share });
});
afterEach(() => {
  cleanup();
  connectToastOutlet(null);
  vi.unstubAllGlobals();
  vi.resetAllMocks();
});

/** Shares the link. Returns the titles of the toasts that appeared, and the path of the current page. */
async function shareLink({ onPhone = false } = {}) {
  vi.stubGlobal('matchMedia', () => ({ matches: onPhone }));
  const { result } = renderHook(
    () => ({ act: useShareCatalogLink(), at: useLocation().pathname }),
    {
      wrapper: MemoryRouter,
    },
  );
  await act(() => result.current.act());
  return { said: toasts.map(({ title }) => title), at: result.current.at };
}

test('on a computer the link is copied', async () => {
  expect((await shareLink()).said).toEqual(['Link do catálogo copiado!']);
  expect(copy).toHaveBeenCalledWith(url);
  expect(share).not.toHaveBeenCalled();
});

test('on a phone the share sheet opens, and closing it needs no words', async () => {
  share.mockRejectedValueOnce(new DOMException('Closed', 'AbortError'));
  expect((await shareLink({ onPhone: true })).said).toEqual([]);
  expect(share).toHaveBeenCalledWith({
    title: 'Maré Fit',
    text: 'Confira os produtos da loja Maré Fit:',
    url,
  });
});

test('when neither works the link is shown', async () => {
  share.mockRejectedValueOnce(new DOMException('No', 'NotAllowedError'));
  copy.mockRejectedValueOnce(new Error('No'));
  expect((await shareLink({ onPhone: true })).said).toEqual(['Link do seu catálogo']);
  expect(toasts[0]?.description).toBe(url);
});

test.each([
  { who: 'may publish it', canPublish: true, at: '/catalogo' },
  { who: 'may not', canPublish: false, at: '/' },
])(
  'an unpublished catalogue is not shared; whoever $who ends at $at',
  async ({ canPublish, at }) => {
    Object.assign(session, { isPublished: false, canPublish });
    const outcome = await shareLink();
    expect(outcome.at).toBe(at);
    expect(outcome.said).toHaveLength(1);
    expect(copy).not.toHaveBeenCalled();
  },
);
