import { maxUploadBytes } from '@torvi/contracts';

/** Returns a message if a file can't be the XML file of an invoice. Null: no problem was found. */
export function fileProblem({ name, type, size }: Pick<File, 'name' | 'type' | 'size'>) {
  if (!/\.xml$/i.test(name) && !type.includes('xml')) {
    return 'Escolha o arquivo XML da nota (termina em .xml). O PDF (DANFE) não serve.';
  }
  if (size > maxUploadBytes) return 'O arquivo passa de 2 MB. Confira se é o XML da nota.';
  return null;
}
