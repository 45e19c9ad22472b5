import { entryOf, normalizeSearch, type ProductMatrixClass } from '@torvi/contracts';

/** Class of products to show. "aguardando" stands for the products that have no class yet. */
export type MatrixFilter = ProductMatrixClass | 'aguardando';

/** Names of the filters in URLs, with their alternative spellings. */
const names: Readonly<Record<string, MatrixFilter>> = {
  estrela: 'estrela',
  estrelas: 'estrela',
  carro_chefe: 'carro_chefe',
  carrochefe: 'carro_chefe',
  carros_chefe: 'carro_chefe',
  joia_escondida: 'joia_escondida',
  joias_escondidas: 'joia_escondida',
  joia: 'joia_escondida',
  joias: 'joia_escondida',
  encalhe: 'encalhe',
  encalhes: 'encalhe',
  aguardando: 'aguardando',
  aguardando_dados: 'aguardando',
};

export const parseMatrixClass = (text: string | null): MatrixFilter | undefined =>
  entryOf(names, normalizeSearch(text ?? '').replaceAll('-', '_'));
