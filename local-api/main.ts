import { existsSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { formatInteger } from '@torvi/contracts';
import { customerPages } from './catalog/catalogUrls.ts';
import { demoPassword, demoSignIns, fillDemoShop, openWithAnnounced } from './demo/demoShop.ts';
import { startLocalApi } from './server/localApi.ts';

/*
  Starts the stand-in of the remote API with its demo shop: for `npm start` it also serves the built app,
  for `npm run dev` it starts the development server of the app in front of itself.
*/
const { env, argv } = process;
const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const isDevelopment = argv.includes('--dev');
const port = Number(env['PORT'] || 4600);
const builtApp = here('../dist');
const originsOf = (text = '') => text.split(/[\s,]+/).filter(Boolean);

const data = env['TORVI_DATA'] || here('../data');

/** What keeps it from starting, by the code of the failure. */
const obstacles: Record<string, (failure: Error) => string> = {
  NEWER_SHOP: ({ message }) => message,
  EADDRINUSE: () =>
    `A porta ${port} já está em uso. Se for outro Torvi que ainda está aberto, feche-o antes de abrir este.`,
  SQLITE_FULL: lackOfRoom,
  SQLITE_IOERR_SHMSIZE: lackOfRoom,
};

/** An update writes a shop anew beside the old one, which then grows by what is new. A first one is small. */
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

/** However often it is asked, say by a terminal and by npm: the database is closed once, and whole. */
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

// On a full disk it stays as it was.
const isAnnounced = await openWithAnnounced(api.db).catch(() => false);
const password = isAnnounced ? `a senha "${demoPassword()}"` : 'a senha de antes';
console.log(`
Torvi: http://localhost:${port}

Entre com ${password} e um destes e-mails:
${demoSignIns.map(({ email, who }) => `  ${email.padEnd(22)} ${who}`).join('\n')}
`);
