import { ApiError, envelopeError, noConnection } from './errors.ts';
import { clientHeaders } from './headers.ts';
import { apiUrl } from './url.ts';

/** Saves a file that the server makes, under the name the server gives it. */
export async function download(
  path: string,
  query?: object,
  fallbackName = 'arquivo',
): Promise<void> {
  const response = await fetch(apiUrl(path, query), {
    headers: clientHeaders(),
    credentials: 'include',
  }).catch(() => {
    throw noConnection();
  });
  if (!response.ok) {
    const body: unknown = await response.json().catch(() => undefined);
    throw new ApiError(
      response.status,
      envelopeError(body) ?? { message: 'Não foi possível gerar o arquivo.' },
    );
  }
  // A connection may also break while the file is on its way.
  const file = await response.blob().catch(() => {
    throw noConnection();
  });
  saveFile(file, fileNameFrom(response.headers) ?? fallbackName);
}

/** Hands data to the browser as a download. */
export function saveFile(data: Blob, name: string) {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(data);
  link.download = name;
  document.body.append(link);
  link.click();
  link.remove();
  setTimeout(() => URL.revokeObjectURL(link.href), 5_000);
}

function fileNameFrom(headers: Headers): string | undefined {
  const disposition = headers.get('content-disposition') ?? '';
  const name = disposition.match(/filename\*?=(?:UTF-8'')?"?([^";]+)/i)?.[1];
  if (name === undefined) return undefined;
  try {
    return decodeURIComponent(name);
  } catch {
    return name; // "desconto-50%.csv" was never encoded.
  }
}
