import { noConnection } from './errors.ts';
import { clientHeaders } from './headers.ts';
import { sendRequest } from './sendRequest.ts';
import { apiUrl } from './url.ts';

/** Saves a file that the server makes, under the name the server gives it. */
export async function download(
  path: string,
  query?: object,
  fallbackName = 'arquivo',
): Promise<void> {
  const [file, name] = await sendRequest(
    apiUrl(path, query),
    { headers: clientHeaders() },
    async (_readText, response) => {
      const file = await response.blob();
      // The page of a network that asks for a sign-in.
      if (file.type.startsWith('text/html')) throw noConnection();
      return [file, fileNameFrom(response.headers)] as const;
    },
    { otherwise: 'Não foi possível gerar o arquivo.' },
  );
  saveFile(file, name ?? fallbackName);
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
