// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SecureStore } from './shells.ts';

const secure = new Map<string, string>();
let broken = false;

function secureStore(): SecureStore {
  const answer = async <T>(act: () => T) => {
    if (broken) throw new Error('The secure store is locked');
    return act();
  };
  return {
    read: (key) => answer(() => secure.get(key) ?? null),
    write: (key, value) => answer(() => secure.set(key, value)),
    remove: (key) => answer(() => secure.delete(key)),
  };
}

/** Loads the token store as at the start of the app, in the mobile app or in a browser. */
async function start(shell: 'mobile' | 'mobile without secure store' | 'browser' = 'mobile') {
  vi.resetModules();
  if (shell === 'browser') delete window.torviMobile;
  else {
    window.torviMobile = {
      platform: 'android',
      ...(shell === 'mobile' && { secureStore: secureStore() }),
    };
  }
  const { initTokenStore, tokenStore } = await import('./tokenStore.ts');
  await initTokenStore();
  return tokenStore;
}

const settled = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(() => {
  broken = false;
  secure.clear();
  localStorage.clear();
});
afterEach(() => {
  delete window.torviMobile;
});

test('a browser keeps no token', async () => {
  const store = await start('browser');
  store.set('T1');
  expect(store.get()).toBeNull();
  expect(localStorage).toHaveLength(0);
});

test('a token of an older version moves to the secure store', async () => {
  localStorage.setItem('tv.token', 'T1');
  expect((await start()).get()).toBe('T1');
  expect(secure.get('tv.token')).toBe('T1');
  expect(localStorage).toHaveLength(0);
});

test('a secure token wins over one left behind by an older version', async () => {
  secure.set('tv.token', 'T1');
  localStorage.setItem('tv.token', 'old');
  expect((await start()).get()).toBe('T1');
  expect(localStorage).toHaveLength(0);
});

test('without a secure store the token lives in local storage', async () => {
  const store = await start('mobile without secure store');
  store.set('T1');
  await settled();
  expect((await start('mobile without secure store')).get()).toBe('T1');
});

test('an unreadable secure store leaves the local token where it is', async () => {
  localStorage.setItem('tv.token', 'T1');
  broken = true;
  expect((await start()).get()).toBe('T1');
  expect(localStorage.getItem('tv.token')).toBe('T1');
});

test.each([
  { what: 'a new sign-in', token: 'T2' },
  { what: 'a sign-out', token: null },
])('$what that the secure store refused still counts after a restart', async ({ token }) => {
  secure.set('tv.token', 'T1');
  const store = await start();
  broken = true;
  store.set(token);
  await settled();

  broken = false;
  expect((await start()).get()).toBe(token);
  expect(secure.get('tv.token') ?? null).toBe(token);
  expect(localStorage).toHaveLength(0);
});

test('the last of several quick changes is the one that stays', async () => {
  const store = await start();
  store.set('T1');
  store.set('T2');
  store.set(null);
  await settled();
  expect(secure.size).toBe(0);
});
