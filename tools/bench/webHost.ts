import { execFileSync } from 'node:child_process';
import { createHash, X509Certificate } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { request as ask } from 'node:http';
import { createSecureServer, type Http2ServerRequest, type Http2ServerResponse } from 'node:http2';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { pipeline } from 'node:stream';

export interface Certificate {
  key: Buffer;
  cert: Buffer;
  /** Hash of the public key. The browser accepts the self-signed certificate with this hash. */
  fingerprint: string;
}

/** Creates a self-signed certificate, because browsers use HTTP/2 only with TLS. */
export function makeCertificate(folder: string): Certificate {
  const [keyFile, certFile] = [join(folder, 'key.pem'), join(folder, 'cert.pem')];
  const kind =
    '-x509 -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 -nodes -days 2 -subj /CN=localhost';
  const files = ['-keyout', keyFile, '-out', certFile];
  execFileSync('openssl', ['req', ...kind.split(' '), ...files], { stdio: 'ignore' });
  const cert = readFileSync(certFile);
  const publicKey = new X509Certificate(cert).publicKey.export({ type: 'spki', format: 'der' });
  const fingerprint = createHash('sha256').update(publicKey).digest('base64');
  return { key: readFileSync(keyFile), cert, fingerprint };
}

/** Starts an HTTP/2 proxy in front of the server, like the one of a good web host. Returns its URL. */
export async function hostOverHttp2(origin: string, certificate: Certificate) {
  const server = createSecureServer({ ...certificate, allowHTTP1: true }, (request, response) => {
    forward(origin, request, response).catch(() => response.stream?.close());
  });
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  const { port } = server.address() as AddressInfo;
  return { url: `https://localhost:${port}`, close: () => server.close() };
}

async function forward(origin: string, request: Http2ServerRequest, response: Http2ServerResponse) {
  const headers = Object.entries(request.headers).filter(([name]) => !name.startsWith(':'));
  const hasBody = request.method !== 'GET' && request.method !== 'HEAD';
  const chunks: Buffer[] = [];
  if (hasBody) for await (const chunk of request) chunks.push(chunk);

  const forwarded = ask(origin + request.url, {
    method: request.method,
    headers: Object.fromEntries(headers),
  });
  forwarded.end(Buffer.concat(chunks));
  forwarded.once('error', () => response.stream?.close());
  forwarded.once('response', (answer) => {
    const { connection, 'keep-alive': _, 'transfer-encoding': __, ...passed } = answer.headers;
    response.writeHead(answer.statusCode ?? 502, passed);
    // Ignores errors, because either side may close the connection early: the page, or the server that sends live
    // events.
    pipeline(answer, response.stream, () => {});
  });
}
