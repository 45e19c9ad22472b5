import { saveFile } from '../browser/saveFile.ts';
import { noConnection } from './errors.ts';
import { commonRequestHeaders } from './headers.ts';
import { sendRequest } from './sendRequest.ts';
import { apiUrl } from './url.ts';

/** Downloads a file that the server creates, and saves it under the name that the response states. */
export async function download(
  path: string,
  query?: object,
  fallbackName = 'arquivo',
): Promise<void> {
  const [file, name] = await sendRequest(
    apiUrl(path, query),
    { headers: commonRequestHeaders() },
    async (_readText, response) => {
      const file = await response.blob();
      // A Wi-Fi network has answered with its own sign-in page.
      if (file.type.startsWith('text/html')) throw noConnection();
      return [file, fileNameFrom(response.headers)] as const;
    },
    { otherwise: 'Não foi possível gerar o arquivo.' },
  );
  saveFile(file, name ?? fallbackName);
}

function fileNameFrom(headers: Headers): string | undefined {
  const disposition = headers.get('content-disposition') ?? '';
  const name = disposition.match(/filename\*?=(?:UTF-8'')?"?([^";]+)/i)?.[1];
  if (name === undefined) return undefined;
  try {
    return decodeURIComponent(name);
  } catch {
    return name; // The name isn't percent-encoded, such as "desconto-50%.csv".
  }
}
