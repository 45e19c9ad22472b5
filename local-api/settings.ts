const names = [
  'TORVI_DATA',
  'TORVI_DEMO_PASSWORD',
  'TORVI_APP_ORIGIN',
  'TORVI_OTHER_ORIGINS',
  'TORVI_PROXIES',
  'TORVI_SECRET_KEY',
];

/** Variables that other programs use: the browser tests, and Kubernetes for a service with the name "torvi". */
const isForeign = (name: string, value = '') =>
  name === 'TORVI_APP' || /^TORVI_(SERVICE|PORT)_/.test(name) || value.startsWith('tcp://');

/**
 * Reads the server's settings from environment variables. An empty value counts as a missing one. Throws an error whose
 * message tells the operator which setting is wrong, and shows a valid one.
 */
export function readSettings(env: NodeJS.ProcessEnv) {
  const unknown = Object.keys(env).filter(
    (name) => name.startsWith('TORVI_') && !names.includes(name) && !isForeign(name, env[name]),
  );
  if (unknown.length > 0) {
    throw new Error(
      `Configuração desconhecida: ${unknown.join(', ')}. Existem: ${names.join(', ')}.`,
    );
  }
  const appOrigin = env['TORVI_APP_ORIGIN'];
  const otherOrigins = (env['TORVI_OTHER_ORIGINS'] ?? '').split(/[\s,]+/).filter(Boolean);

  return {
    port: portOf(env['PORT'] || '4600'),
    host: env['HOST'] || '127.0.0.1',
    data: env['TORVI_DATA'] || undefined,
    secretKey: env['TORVI_SECRET_KEY'] || undefined,
    appOrigin: appOrigin ? originOf('TORVI_APP_ORIGIN', appOrigin) : undefined,
    otherOrigins: otherOrigins.map((text) => originOf('TORVI_OTHER_ORIGINS', text)),
    proxies: proxiesOf(env['TORVI_PROXIES'] || '0'),
  };
}

function portOf(text: string): number {
  const port = Number(text);
  if (Number.isInteger(port) && port >= 0 && port <= 65_535) return port;
  throw new Error(`PORT=${text} não é uma porta. Use um número até 65535. Exemplo: PORT=4600`);
}

function proxiesOf(text: string): number {
  if (/^\d+$/.test(text)) return Number(text);
  throw new Error(
    `TORVI_PROXIES=${text} não é uma quantidade. Exemplo com o nginx: TORVI_PROXIES=1`,
  );
}

function originOf(name: string, text: string): string {
  const { protocol, origin } = URL.canParse(text) ? new URL(text) : {};
  if (origin && (protocol === 'https:' || protocol === 'http:')) return origin;
  throw new Error(`${name}=${text} não começa com https://. Exemplo: ${name}=https://loja.example`);
}
