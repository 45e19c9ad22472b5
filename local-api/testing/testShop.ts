import { randomUUID } from 'node:crypto';
import type { ApiErrorEnvelope, PermissionKey, TeamMember } from '@torvi/contracts';
import { afterAll, beforeAll } from 'vitest';
import { demoPassword, fillDemoShop } from '../demo/demoShop.ts';
import { type LocalApi, startLocalApi } from '../server/localApi.ts';

/**
 * Sends a request, such as "GET /company", and returns the response with its parsed JSON or text. The body is sent as
 * JSON, or as a form if it is `FormData`.
 */
export type Device = <Answer>(
  address: string,
  body?: unknown,
) => Promise<{ status: number; body: Answer & ApiErrorEnvelope }>;

interface TestShop {
  /** The running server. Undefined until the first test starts. */
  readonly api: LocalApi;
  /** Creates a client with its own cookies, not signed in. */
  device: (headers?: Record<string, string>) => Device;
  signedIn: (email?: string, headers?: Record<string, string>) => Promise<Device>;
  /** Signs in the demo store's seller, after replacing her permissions with the given ones. */
  signedInWith: (permissions: readonly PermissionKey[]) => Promise<Device>;
  /** Creates a new, empty store and signs in its owner. */
  newShop: (storeName?: string) => Promise<Device>;
}

export const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString();

/** Starts a server with the demo store before the first test of a file, and stops it after the last one. */
export function testShop(): TestShop {
  let api: LocalApi;
  beforeAll(async () => {
    api = await startLocalApi({
      data: 'memory',
      port: 0,
      fill: fillDemoShop,
      keepsCalls: true,
      proxies: 1,
    });
  });
  afterAll(() => api.close());

  const device: TestShop['device'] = (headers = {}) => {
    const cookies = new Map<string, string>();
    return async (address, body) => {
      const [method = '', ...path] = address.split(' ');
      const response = await fetch(`${api.url}/api${path.join(' ')}`, {
        method,
        headers: {
          'x-requested-with': 'fetch',
          cookie: [...cookies.values()].join('; '),
          ...headers,
        },
        ...(body !== undefined && { body: body instanceof FormData ? body : JSON.stringify(body) }),
      });
      for (const set of response.headers.getSetCookie()) {
        const [cookie = ''] = set.split(';');
        cookies.set(cookie.split('=')[0] ?? '', cookie);
      }
      const text = await response.text();
      const isJson = response.headers.get('content-type')?.includes('json');
      return { status: response.status, body: isJson ? JSON.parse(text) : text || undefined };
    };
  };

  const signedIn: TestShop['signedIn'] = async (email = 'dona@loja.example', headers = {}) => {
    const call = device(headers);
    await call('POST /auth/login', { email, password: demoPassword() });
    return call;
  };

  return {
    get api() {
      return api;
    },
    device,
    signedIn,
    async signedInWith(permissions) {
      const owner = await signedIn();
      const seller = 'vendas@loja.example';
      const team = (await owner<TeamMember[]>('GET /team/members')).body;
      const member = team.find(({ email }) => email === seller);
      await owner(`PATCH /team/members/${member?.id}`, { role: 'custom', permissions });
      return signedIn(seller);
    },
    async newShop(storeName = 'Loja da Bia') {
      const call = device();
      await call('POST /auth/signup', {
        name: 'Bia',
        email: `bia-${randomUUID()}@loja.example`,
        password: 'senha-comprida',
        storeName,
        acceptTerms: true,
      });
      return call;
    },
  };
}
