import { existsSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { formatInteger } from '@torvi/contracts';
import { customerPages } from './catalog/catalogUrls.ts';
import { demoPassword, demoSignIns, fillDemoShop, openWithAnnounced } from './demo/demoShop.ts';
import { startLocalApi } from './server/localApi.ts';

/*
  Starts the API server with its demo store. With `npm start`, the server also delivers the built app. With `npm run
  dev`, the app's development server runs in front of it.
*/
const { env, argv } = process;
const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const isDevelopment = argv.includes('--dev');
const port = Number(env['PORT'] || 4600);
const builtApp = here('../dist');
const originsOf = (text = '') => text.split(/[\s,]+/).filter(Boolean);

const data = env['TORVI_DATA'] || here('../data');

/** Messages for errors that prevent the start, by error code. */
const obstacles: Record<string, (failure: Error) => string> = {
  NEWER_SHOP: ({ message }) => message,
  EADDRINUSE: () =>
    `A porta ${port} já está em uso. Se for outro Torvi que ainda está aberto, feche-o antes de abrir este.`,
  SQLITE_FULL: lackOfRoom,
  SQLITE_IOERR_SHMSIZE: lackOfRoom,
};

/**
 * Returns the message for a full disk, with the free space that is needed. An update may need twice the size of the
 * database, because changed data is first written to a separate log file.
 */
function lackOfRoom() {
  const { size } = statSync(join(data, 'torvi.db'));
  const megabytes = formatInteger(50 + Math.ceil((2 * size) / 1_000_000));
  return `Faltou espaço no disco para abrir a loja. Nada se perdeu: deixe ${megabytes} MB livres e abra o Torvi de novo.`;
}

const api = await startLocalApi({
  data,
  secretKey: env['TORVI_SECRET_KEY'],
  port: isDevelopment ? 0 : port,
  host: env['HOST'],
  app: !isDevelopment && existsSync(builtApp) ? builtApp : undefined,
  appOrigin: env['TORVI_APP_ORIGIN'] || (isDevelopment ? `http://localhost:${port}` : undefined),
  otherOrigins: originsOf(env['TORVI_OTHER_ORIGINS']),
  proxies: Number(env['TORVI_PROXIES'] || 0),
  withControl: isDevelopment,
  keepsCalls: isDevelopment,
  fill: fillDemoShop,
  onMail: ({ to, subject, link }) => console.log(`\nE-mail para ${to}: ${subject}\n  ${link}`),
}).catch((failure) => {
  const reason = obstacles[failure.code]?.(failure);
  if (!reason) throw failure;
  console.error(`\n${reason}`);
  process.exit(1);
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
