import { normalizeHeader } from '#core/sheets/normalizeHeader.ts';

/** Columns that can be imported, with the titles that other systems use for them. */
export const productImportColumns = [
  {
    key: 'name',
    label: 'Nome',
    required: true,
    aliases: ['nome', 'produto', 'nome do produto', 'name', 'item', 'titulo'],
  },
  {
    key: 'price',
    label: 'Preço',
    required: true,
    aliases: [
      'preco',
      'preco de venda',
      'preco venda',
      'valor',
      'valor de venda',
      'venda',
      'price',
      'preco unitario',
    ],
  },
  {
    key: 'cost',
    label: 'Custo',
    required: false,
    aliases: ['custo', 'preco de custo', 'valor de custo', 'custo unitario', 'cost'],
  },
  {
    key: 'code',
    label: 'Código',
    required: false,
    aliases: ['codigo', 'cod', 'sku', 'referencia', 'ref', 'code', 'codigo interno'],
  },
  {
    key: 'barcode',
    label: 'Cód. de barras',
    required: false,
    aliases: [
      'codigo de barras',
      'cod de barras',
      'cod barras',
      'codigo barras',
      'barcode',
      'ean',
      'ean13',
      'gtin',
    ],
  },
  {
    key: 'category',
    label: 'Categoria',
    required: false,
    aliases: ['categoria', 'category', 'grupo', 'departamento', 'secao'],
  },
  {
    key: 'stock',
    label: 'Estoque',
    required: false,
    aliases: ['estoque', 'estoque atual', 'quantidade', 'qtd', 'qtde', 'saldo', 'stock'],
  },
  {
    key: 'description',
    label: 'Descrição',
    required: false,
    aliases: ['descricao', 'description', 'detalhes'],
  },
] as const;

export type ImportColumn = (typeof productImportColumns)[number];
export type ImportColumnKey = ImportColumn['key'];

/**
 * Returns the positions of all titles that can stand for this column, the best match first. "Preço de venda" comes
 * before "Preço", and "Valor" comes last, because it may be the cost.
 */
export function placesOf(titles: readonly string[], column: ImportColumnKey): number[] {
  const known: readonly string[] =
    productImportColumns.find(({ key }) => key === column)?.aliases ?? [];
  const normalized = titles.map(normalizeHeader);
  const places = normalized.flatMap((title, at) => (known.includes(title) ? [at] : []));
  const rankOf = (at: number) =>
    normalized[at]?.includes('venda') ? 0 : normalized[at] === 'valor' ? 2 : 1;
  return places.sort((one, other) => rankOf(one) - rankOf(other));
}

/** Returns the position of each column that is found by its title. */
export function findColumns(titles: readonly string[]): Map<ImportColumnKey, number> {
  return new Map(
    productImportColumns.flatMap(({ key }) => {
      const [place] = placesOf(titles, key);
      return place === undefined ? [] : [[key, place]];
    }),
  );
}

/** Returns the labels of the required columns that are missing. */
export function missingColumns(titles: readonly string[]): string[] {
  const places = findColumns(titles);
  return productImportColumns
    .filter(({ key, required }) => required && !places.has(key))
    .map(({ label }) => label);
}
