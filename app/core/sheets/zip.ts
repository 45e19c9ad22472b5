import { SheetError, tooLarge } from './SheetError.ts';

/** Tells whether a file is a ZIP file, which begins with "PK". XLSX files are ZIP files too. */
export const isZip = (bytes: Uint8Array): boolean => bytes[0] === 0x50 && bytes[1] === 0x4b;

interface ZipEntryInfo {
  name: string;
  /** Compression method. 0: none; 8: deflate. */
  method: number;
  compressedSize: number;
  /** Uncompressed size in bytes. Some programs write 0 instead. */
  size: number;
  /** Position of the entry's own header in the file. */
  localOffset: number;
}

const endSignature = 0x06054b50;
const endLength = 22;
const longestComment = 65_535;
const entrySignature = 0x02014b50;

/** Returns the entries of a ZIP file, from the directory at its end. */
export function readZipDirectory(bytes: Uint8Array<ArrayBuffer>): ZipEntryInfo[] {
  const data = viewOf(bytes);
  const end = findEnd(data);
  const count = data.getUint16(end + 10, true);
  const entries: ZipEntryInfo[] = [];

  let at = data.getUint32(end + 16, true);
  while (entries.length < count && data.getUint32(at, true) === entrySignature) {
    const nameLength = data.getUint16(at + 28, true);
    const extraLength = data.getUint16(at + 30, true);
    const commentLength = data.getUint16(at + 32, true);
    const nameStart = at + 46;
    entries.push({
      name: new TextDecoder().decode(bytes.subarray(nameStart, nameStart + nameLength)),
      method: data.getUint16(at + 10, true),
      compressedSize: data.getUint32(at + 20, true),
      size: data.getUint32(at + 24, true),
      localOffset: data.getUint32(at + 42, true),
    });
    at = nameStart + nameLength + extraLength + commentLength;
  }
  return entries;
}

/**
 * Returns the position of the record that points to the directory. The search begins at the end of the file, because a
 * comment of any length may follow the record.
 */
function findEnd(data: DataView): number {
  const last = data.byteLength - endLength;
  for (let at = last; at >= Math.max(0, last - longestComment); at--) {
    if (data.getUint32(at, true) === endSignature) return at;
  }
  throw new RangeError('The file has no directory');
}

/** Returns the text of an entry. With a `length`, stops soon after that many bytes. */
export async function readZipEntry(
  bytes: Uint8Array<ArrayBuffer>,
  { method, compressedSize, size, localOffset }: ZipEntryInfo,
  length = Number.POSITIVE_INFINITY,
): Promise<string> {
  if (Math.min(size, length) > longestEntry) throw new SheetError(tooLarge);
  const data = viewOf(bytes);
  const nameLength = data.getUint16(localOffset + 26, true);
  const extraLength = data.getUint16(localOffset + 28, true);
  const start = localOffset + 30 + nameLength + extraLength;
  const content = bytes.subarray(start, start + compressedSize);

  if (method === 0) return new TextDecoder().decode(content.subarray(0, length));
  if (method !== 8) throw new SheetError('Formato de compressão não suportado.');
  const stream = new Blob([content]).stream().pipeThrough(inflater());
  return textOf(stream, length, size || longestEntry);
}

function inflater(): DecompressionStream {
  try {
    return new DecompressionStream('deflate-raw');
  } catch {
    throw new SheetError(
      'Seu navegador não abre arquivos XLSX. Salve a planilha como CSV e tente de novo.',
    );
  }
}

/** Maximum uncompressed size of an entry in bytes, because a small ZIP file can contain gigabytes. */
const longestEntry = 48 * 1024 * 1024;

async function textOf(
  stream: ReadableStream<Uint8Array>,
  wantedLength: number,
  maxLength: number,
): Promise<string> {
  const reader = stream.getReader();
  const decoder = new TextDecoder();
  let text = '';
  let length = 0;
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    length += part.value.length;
    if (length > maxLength) {
      void reader.cancel();
      throw new SheetError(tooLarge);
    }
    text += decoder.decode(part.value, { stream: true });
    if (length >= wantedLength) {
      void reader.cancel();
      break;
    }
  }
  return text + decoder.decode();
}

const viewOf = (bytes: Uint8Array) =>
  new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
