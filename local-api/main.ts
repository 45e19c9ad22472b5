import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { customerPages } from './catalog/catalogUrls.ts';
import type { Db } from './database/database.ts';
import { demoPassword, demoSignIns, fillDemoShop, openWithAnnounced } from './demo/demoShop.ts';
import { startLocalApi } from './server/localApi.ts';
import { readSettings } from './settings.ts';
import { explainStartFailure } from './startFailures.ts';
import { stores } from './stores/stores.ts';

/*
  Starts the API server with its demo store. With `npm start`, the server also delivers the built app. With `npm run
  dev`, the app's development server runs in front of it.
*/
const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const isDevelopment = process.argv.includes('--dev');
const builtApp = here('../dist');

const { port, host, data = here('../data'), appOrigin, ...settings } = settingsOrExit();

function settingsOrExit() {
  try {
    return readSettings(process.env);
  } catch (failure) {
    exitWith((failure as Error).message);
  }
}

function exitWith(reason: string): never {
  console.error(`\n${reason}`);
  process.exit(1);
}

/** Adds the demo store to an empty database. Says so, because the folder may be the wrong one. */
function fillNewDatabase(db: Db) {
  if (data !== 'memory' && stores.all(db).length === 0) {
    console.log(
      `\nNenhuma loja encontrada em ${resolve(data)}: começando com a loja de demonstração.`,
    );
  }
  fillDemoShop(db);
}

const api = await startLocalApi({
  ...settings,
  data,
  port: isDevelopment ? 0 : port,
  host,
  app: !isDevelopment && existsSync(builtApp) ? builtApp : undefined,
  appOrigin: appOrigin ?? (isDevelopment ? `http://localhost:${port}` : undefined),
  withControl: isDevelopment,
  keepsCalls: isDevelopment,
  fill: fillNewDatabase,
  onMail: ({ to, subject, link }) => console.log(`\nE-mail para ${to}: ${subject}\n  ${link}`),
}).catch((failure) => {
  const reason = explainStartFailure(failure, { host, port, data });
  if (!reason) throw failure;
  exitWith(reason);
});

/**
 * Whether the server is already stopping. Several signals may arrive, for example from the terminal and from npm, but
 * the database must be closed only once.
 */
let isClosing = false;
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.on(signal, async () => {
    if (isClosing) return;
    isClosing = true;
    await api.close();
    process.exit();
  });
}

if (isDevelopment) {
  const { createServer } = await import('vite');
  const proxy = Object.fromEntries(
    ['/api', '/media', '/cep', customerPages].map((path) => [path, api.url]),
  );
  const development = await createServer({
    configFile: here('../vite.config.ts'),
    server: { port, strictPort: true, proxy },
  });
  await development.listen();
}

// If the password can't be changed, for example because the disk is full, the former one stays.
const isAnnounced = await openWithAnnounced(api.db).catch(() => false);
const password = isAnnounced ? `a senha "${demoPassword()}"` : 'a senha de antes';
console.log(`
Torvi: http://localhost:${port}

Entre com ${password} e um destes e-mails:
${demoSignIns.map(({ email, who }) => `  ${email.padEnd(22)} ${who}`).join('\n')}
`);
