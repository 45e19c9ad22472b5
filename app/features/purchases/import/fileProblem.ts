import { maxUploadBytes } from '@torvi/contracts';

/** What is wrong with a file that was chosen as an invoice. */
export function fileProblem({ name, type, size }: Pick<File, 'name' | 'type' | 'size'>) {
  if (!/\.xml$/i.test(name) && !type.includes('xml')) {
    return 'Escolha o arquivo XML da nota (termina em .xml). O PDF (DANFE) não serve.';
  }
  if (size > maxUploadBytes) return 'O arquivo passa de 2 MB. Confira se é o XML da nota.';
  return null;
}
