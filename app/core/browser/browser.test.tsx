// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import { MemoryRouter, useNavigate } from 'react-router';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { copyToClipboard } from './copyToClipboard.ts';
import { daysUntil } from './daysUntil.ts';
import { deepEqual } from './deepEqual.ts';
import { describeDevice } from './describeDevice.ts';
import { usePersistentState } from './usePersistentState.ts';
import { useScrollToHash } from './useScrollToHash.ts';
import { useScrollToTopOnNavigate } from './useScrollToTopOnNavigate.ts';
import { whenIdle } from './whenIdle.ts';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
  document.body.replaceChildren();
  localStorage.clear();
});

test.each([
  { left: { a: 1, b: undefined }, right: { a: 1 }, equal: true },
  { left: { a: undefined }, right: { b: 1 }, equal: false },
  { left: { a: [{ b: 1 }] }, right: { a: [{ b: 2 }] }, equal: false },
  { left: [1, 2], right: [2, 1], equal: false },
  { left: ['a'], right: { 0: 'a' }, equal: false },
  { left: null, right: {}, equal: false },
  { left: Number.NaN, right: Number.NaN, equal: true },
])('$left and $right: $equal', ({ left, right, equal }) => {
  expect(deepEqual(left, right)).toBe(equal);
  expect(deepEqual(right, left)).toBe(equal);
});

const windows = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko)';
const iPad = 'Mozilla/5.0 (iPad; CPU OS 16_6 like Mac OS X) AppleWebKit/605.1.15';

test.each([
  {
    agent: 'Mozilla/5.0 (Linux; Android 13; K) Chrome/126.0.0.0 Mobile Safari/537.36',
    kind: 'mobile',
    label: 'Chrome no Android',
  },
  {
    agent: `${windows} Chrome/126.0.0.0 Safari/537.36 Edg/126.0.0.0`,
    kind: 'desktop',
    label: 'Edge no Windows',
  },
  {
    agent: `${iPad} Version/16.6 Mobile/15E148 Safari/604.1`,
    kind: 'tablet',
    label: 'Safari no iPhone/iPad',
  },
  {
    agent: `${iPad} CriOS/126.0.0.0 Mobile/15E148 Safari/604.1`,
    kind: 'tablet',
    label: 'Chrome no iPhone/iPad',
  },
  { agent: 'okhttp/4.12', client: 'mobile', kind: 'mobile', label: 'App no celular' },
  { agent: windows, client: 'desktop', kind: 'desktop', label: 'App para computador' },
  { agent: 'curl/8.5.0', kind: 'desktop', label: 'curl/8.5.0' },
  { agent: '', kind: 'desktop', label: 'Aparelho desconhecido' },
] as const)('$agent is $label', ({ agent, kind, label, ...rest }) => {
  const client = 'client' in rest ? rest.client : 'web';
  expect(describeDevice(agent, client)).toEqual({ kind, label });
});

test('a started day counts as a whole one', () => {
  vi.useFakeTimers({ now: Date.parse('2024-03-05T12:00:00Z') });
  const dates = ['2024-03-07T00:00:00Z', '2024-03-05T11:00:00Z', '', null];
  expect(dates.map(daysUntil)).toEqual([2, 0, 0, 0]);
});

describe('copying', () => {
  test('falls back to a selection and gives the focus back', async () => {
    vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('No permission'));
    const button = document.body.appendChild(document.createElement('button'));
    button.focus();
    let copied: string | undefined;
    document.execCommand = () => {
      copied = document.querySelector('textarea')?.value;
      return true;
    };
    expect(await copyToClipboard('chave pix')).toBe(true);
    expect(copied).toBe('chave pix');
    expect(document.body.innerHTML).toBe('<button></button>');
    expect(document.activeElement).toBe(button);
  });

  test('says when nothing worked', async () => {
    vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('No permission'));
    document.execCommand = () => {
      throw new Error('Not supported');
    };
    expect(await copyToClipboard('chave pix')).toBe(false);
    expect(document.querySelector('textarea')).toBeNull();
  });
});

test('what is remembered under a key is shared, and unreadable text counts as nothing', () => {
  localStorage.setItem('tv.days', '{');
  const first = renderHook(() => usePersistentState('tv.days', 7));
  const second = renderHook(() => usePersistentState('tv.days', 7));
  expect(first.result.current[0]).toBe(7);
  act(() => first.result.current[1](30));
  expect(second.result.current[0]).toBe(30);
  expect(renderHook(() => usePersistentState('tv.days', 7)).result.current[0]).toBe(30);
});

describe('scrolling', () => {
  beforeEach(() => {
    vi.useFakeTimers();
  });

  /** Runs the hook on a page at this URL. Returns a ref to React Router's `navigate`. */
  function openPage(address: string, useScrolling: () => void) {
    const page = renderHook(
      () => {
        useScrolling();
        return useNavigate();
      },
      {
        wrapper: ({ children }) => (
          <MemoryRouter initialEntries={[address]}>{children}</MemoryRouter>
        ),
      },
    );
    return page.result;
  }

  function addSection(id: string) {
    const section = document.body.appendChild(document.createElement('section'));
    section.id = id;
    return vi.spyOn(section, 'scrollIntoView');
  }

  test('a page opens at the section of its hash, unless the hash changes before', () => {
    const prices = addSection('preços');
    const stock = addSection('estoque');
    const navigate = openPage('/ajuda#estoque', useScrollToHash);
    vi.advanceTimersByTime(100);
    act(() => void navigate.current('/ajuda#pre%C3%A7os'));
    vi.advanceTimersByTime(149);
    expect(prices).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(prices).toHaveBeenCalledOnce();
    expect(stock).not.toHaveBeenCalled();
  });

  test.each(['/ajuda#%E0%A4%A', '/ajuda#nada', '/ajuda'])('%s scrolls nowhere', (address) => {
    const empty = addSection('');
    openPage(address, useScrollToHash);
    vi.runAllTimers();
    expect(empty).not.toHaveBeenCalled();
  });

  test('only a new address without a hash starts at the top', () => {
    const scroll = vi.spyOn(window, 'scrollTo').mockReturnValue();
    const navigate = openPage('/ajustes', useScrollToTopOnNavigate);
    act(() => void navigate.current('/ajustes/loja'));
    expect(scroll).toHaveBeenCalledOnce();
    act(() => void navigate.current('/ajustes/loja?busca=pix'));
    act(() => void navigate.current('/ajustes/vendas#desconto'));
    act(() => void navigate.current(-1));
    expect(scroll).toHaveBeenCalledOnce();
  });
});

test('what can wait begins once nobody types', () => {
  vi.useFakeTimers();
  const task = vi.fn();
  whenIdle(task);
  const type = (keys: number) => {
    for (let key = 0; key < keys; key++) {
      dispatchEvent(new KeyboardEvent('keydown', { key: 'a' }));
      vi.advanceTimersByTime(300);
    }
  };
  type(20);
  expect(task).not.toHaveBeenCalled();
  vi.advanceTimersByTime(5_000);
  expect(task).toHaveBeenCalledOnce();
});
