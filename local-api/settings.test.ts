/*
 * Passes plain objects to `readSettings` instead of the real environment, so the results don't
 * depend on the computer that runs the tests.
 */
import { expect, test } from 'vitest';
import { readSettings } from './settings.ts';

test('without settings, the server can only be reached from its own computer', () => {
  const defaults = { port: 4600, host: '127.0.0.1', appOrigin: undefined, proxies: 0 };
  expect(readSettings({})).toMatchObject(defaults);
  // An empty `PORT` needs the default explicitly, because `Number('')` is 0, which would pass as a
  // port.
  expect(readSettings({ HOST: '', PORT: '', TORVI_APP_ORIGIN: '', TORVI_PROXIES: '' })).toEqual(
    readSettings({}),
  );
});

test('variables that Kubernetes sets for the service are ignored', () => {
  const port = 'tcp://10.0.0.7:4600';
  const ofCluster = { TORVI_PORT: port, TORVI_PORT_4600_TCP: port, TORVI_SERVICE_HOST: '10.0.0.7' };
  expect(readSettings(ofCluster)).toEqual(readSettings({}));
});

test.each([
  { env: { TORVI_DEMO_PASWORD: 'segredo' }, named: 'TORVI_DEMO_PASWORD' },
  { env: { TORVI_DATA: 'data', TORVI_PORT: '80' }, named: 'TORVI_PORT' },
  { env: { TORVI_APP_ORIGIN: 'loja.example' }, named: 'TORVI_APP_ORIGIN=loja.example' },
  { env: { TORVI_APP_ORIGIN: 'loja.example:443' }, named: 'TORVI_APP_ORIGIN=loja.example:443' },
  { env: { TORVI_OTHER_ORIGINS: 'app.example' }, named: 'TORVI_OTHER_ORIGINS=app.example' },
  { env: { TORVI_PROXIES: 'nginx' }, named: 'TORVI_PROXIES=nginx' },
  { env: { PORT: '80000' }, named: 'PORT=80000' },
  { env: { PORT: 'http' }, named: 'PORT=http' },
])('$named is refused in one line', ({ env, named }) => {
  // Without the `m` flag, `^` and `$` enclose the whole message, so a line break anywhere in it
  // fails the test.
  expect(() => readSettings(env)).toThrow(new RegExp(`^[^\\n]*${named}[ .][^\\n]*$`));
});
