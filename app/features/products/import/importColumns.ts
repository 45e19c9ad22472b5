import { normalizeHeader } from '#core/sheets/normalizeHeader.ts';

/** What can be imported, and the titles under which other systems keep it. */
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

type Places = Map<ImportColumnKey, number>;

/** The place of each column among the titles: the first one that fits, but "Preço de venda" before "Preço". */
export function findColumns(titles: readonly string[]): Places {
  const normalized = titles.map(normalizeHeader);
  const places: Places = new Map();
  for (const { key, aliases } of productImportColumns) {
    const known: readonly string[] = aliases;
    const fitting = normalized.flatMap((title, at) => (known.includes(title) ? [at] : []));
    const place = fitting.find((at) => normalized[at]?.includes('venda')) ?? fitting[0];
    if (place !== undefined) places.set(key, place);
  }
  return places;
}

/** The labels of the columns without which nothing can be imported. */
export function missingColumns(titles: readonly string[]): string[] {
  const places = findColumns(titles);
  return productImportColumns
    .filter(({ key, required }) => required && !places.has(key))
    .map(({ label }) => label);
}
