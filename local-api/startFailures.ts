import { statSync } from 'node:fs';
import { join } from 'node:path';
import { formatInteger } from '@torvi/contracts';

interface Place {
  host: string;
  port: number;
  /** Data folder. */
  data: string;
}

/** Error of Node.js or SQLite. */
type Failure = Error & { code?: string; syscall?: string; path?: string };

/**
 * Explains to the operator in one line why the server couldn't start, and what to do. Undefined: the reason is unknown,
 * and the developers need the stack trace.
 */
export function explainStartFailure(failure: Failure, { host, port, data }: Place) {
  const { code = '', message, syscall, path } = failure;
  if (code === 'NEWER_SHOP') return message;

  if (code === 'EADDRINUSE') {
    return `A porta ${port} já está em uso. Se for outro Torvi que ainda está aberto, feche-o antes de abrir este.`;
  }
  if (syscall === 'listen' && code === 'EACCES') {
    return `PORT=${port} é reservada ao administrador. Use uma porta a partir de 1024. Exemplo: PORT=4600`;
  }
  if (syscall === 'listen' || syscall === 'getaddrinfo') {
    return `HOST=${host} não é um endereço deste computador. Exemplo: HOST=127.0.0.1`;
  }

  const database = join(data, 'torvi.db');
  if (code === 'SQLITE_FULL' || code === 'SQLITE_IOERR_SHMSIZE' || code === 'ENOSPC') {
    return `Faltou espaço no disco para abrir a loja. Nada se perdeu: deixe ${neededMegabytes(database)} MB livres e abra o Torvi de novo.`;
  }
  if (/^SQLITE_(NOTADB|CORRUPT)/.test(code)) {
    return `O arquivo ${database} está danificado. Guarde uma cópia dele e restaure o último backup, como explica docs/operating.md.`;
  }
  if (code === 'EEXIST' || code === 'ENOTDIR') {
    return `TORVI_DATA=${data} não é uma pasta. Exemplo: TORVI_DATA=/srv/torvi/data`;
  }
  const isForbidden =
    /^(EACCES|EPERM|EROFS|SQLITE_(READONLY|CANTOPEN|PERM))/.test(code) ||
    // This error of the database library has no code.
    message.includes('Unable to open connection');
  if (isForbidden) {
    return `Sem permissão para usar ${path ?? database}. A pasta e os arquivos precisam ser do usuário que inicia o Torvi. Exemplo: chown -R torvi: ${data}`;
  }
  return undefined;
}

/**
 * Returns the free space in MB that the start needs. An update may need twice the size of the database, because changed
 * data is first written to a separate log file.
 */
function neededMegabytes(database: string): string {
  const size = statSync(database, { throwIfNoEntry: false })?.size ?? 0;
  return formatInteger(50 + Math.ceil((2 * size) / 1_000_000));
}
