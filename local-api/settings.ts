const known = [
  'TORVI_DATA',
  'TORVI_DEMO_PASSWORD',
  'TORVI_APP_ORIGIN',
  'TORVI_OTHER_ORIGINS',
  'TORVI_PROXIES',
  'TORVI_SECRET_KEY',
  // Read by the browser tests.
  'TORVI_APP',
];

/**
 * Reads the server's settings from environment variables. An empty value counts as a missing one. Throws an error whose
 * message tells the operator which setting is wrong, and shows a valid one.
 */
export function readSettings(env: NodeJS.ProcessEnv) {
  const unknown = Object.keys(env).filter(
    (name) => name.startsWith('TORVI_') && !known.includes(name),
  );
  if (unknown.length > 0) {
    const names = known.slice(0, -1).join(', ');
    throw new Error(`Configuração desconhecida: ${unknown.join(', ')}. Existem: ${names}.`);
  }

  return {
    port: portOf(env['PORT'] || '4600'),
    host: env['HOST'] || '127.0.0.1',
    data: env['TORVI_DATA'] || undefined,
    secretKey: env['TORVI_SECRET_KEY'] || undefined,
    appOrigin: appOriginOf(env['TORVI_APP_ORIGIN']),
    otherOrigins: (env['TORVI_OTHER_ORIGINS'] ?? '').split(/[\s,]+/).filter(Boolean),
    proxies: Number(env['TORVI_PROXIES'] || 0),
  };
}

function portOf(text: string): number {
  const port = Number(text);
  if (Number.isInteger(port) && port >= 0 && port <= 65_535) return port;
  throw new Error(`PORT=${text} não é uma porta. Use um número até 65535. Exemplo: PORT=4600`);
}

function appOriginOf(text: string | undefined): string | undefined {
  if (!text) return undefined;
  const { protocol, origin } = URL.canParse(text) ? new URL(text) : {};
  if (protocol === 'https:' || protocol === 'http:') return origin;
  throw new Error(
    `TORVI_APP_ORIGIN=${text} não começa com https://. Exemplo: TORVI_APP_ORIGIN=https://loja.example`,
  );
}
