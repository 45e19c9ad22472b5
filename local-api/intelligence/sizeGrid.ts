import {
  compareSizes,
  countLabel,
  groupedBy,
  isColorOption,
  isSizeOption,
  joinList,
  normalizeSearch,
  type OutputOf,
  placeOfSize,
  roundHalfUp,
  roundQty,
  type SizeGrid,
  type SizeGridCrossTable,
  type SizeGridOption,
  type SizeGridSuggestion,
  type sizeGridQuerySchema,
  splitByWeight,
  sumOf,
} from '@torvi/contracts';
import { categories } from '../products/categories.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { shelfKey } from '../products/stockedItems.ts';
import { type NetSoldPieces, netSoldPieces } from '../reports/netSoldPieces.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';

/** Minimum number of pieces sold. With fewer, the proportions between sizes may be chance. */
const enoughPieces = 10;

type Kind = SizeGridOption['kind'];
const kinds: readonly Kind[] = ['size', 'color', 'other'];

interface Variant {
  /**
   * Sold quantity in pieces, for adding up different products. If a product is sold by weight or length, each sale
   * counts as one piece.
   */
  soldQty: number;
  /** Sold quantity in the unit of the stock, such as metres. */
  quantity: number;
  /** Null: no stock control. */
  stock: number | null;
}

/** Value that a variant has for one option, such as "M" for "Tamanho". */
interface Trait {
  kind: Kind;
  option: string;
  value: string;
  variant: Variant;
}

interface Option extends SizeGridOption {
  soldQty: number;
  variantsOf: Map<string, Variant[]>;
}

type Analysed = Pick<SizeGrid, 'totalSold' | 'lowData' | 'options' | 'suggestion' | 'crossTable'>;

export function sizeGridFor(
  call: Call,
  { productId, categoryId, days, packSize }: OutputOf<typeof sizeGridQuerySchema>,
): SizeGrid {
  const { db } = call;
  const { id: companyId, timezone } = currentStore(call);
  const product = call.find(products, productId);
  const category = call.find(categories, categoryId);
  if (productId && !product) throw refuse.missing({ productId: 'Produto não encontrado.' });
  if (categoryId && !category) throw refuse.missing({ categoryId: 'Categoria não encontrada.' });

  const sold = netSoldPieces({ db, companyId, timezone }, days);
  const goods = product ? [product] : products.find(db, { companyId, categoryId: category?.id });
  const ids = new Set(goods.map(({ id }) => id));
  const isMeant = ({ productId: id }: NetSoldPieces) =>
    (!product && !category) || (id !== null && ids.has(id));
  return {
    scope: { name: (product ?? category)?.name ?? 'Loja inteira' },
    days,
    generatedAt: new Date().toISOString(),
    ...sizeGrid(goods, [...sold.values()].filter(isMeant), packSize),
  };
}

/** Calculates in what proportions the sizes and colours of products sell. `lines` has the sold quantities. */
export function sizeGrid(
  goods: readonly StoredProduct[],
  lines: readonly NetSoldPieces[],
  packSize: number,
): Analysed {
  const options = optionsOf(traitsOf(goods, lines));
  const [main] = options;
  const [size, color] = kinds.map((kind) => options.find((option) => option.kind === kind));
  return {
    totalSold: Math.round(sumOf(lines, ({ pieces }) => pieces)),
    // Counts only products with the main option: sold mugs say nothing about the sizes of shirts.
    lowData: (main?.soldQty ?? 0) < enoughPieces,
    options: options.map(({ kind, name, values }) => ({ kind, name, values })),
    suggestion: main ? packOf(main, packSize) : null,
    crossTable: size && color ? crossTable(color, size) : null,
  };
}

function traitsOf(goods: readonly StoredProduct[], lines: readonly NetSoldPieces[]): Trait[] {
  const sold = new Map(lines.map((line) => [shelfKey(line.productId ?? '', line.variantId), line]));
  return goods.flatMap(({ id, options, variants, manageStock, isActive, deletedAt }) => {
    const kindOf = new Map(options.map(({ name, values }) => [name, optionKind(name, values)]));
    return variants.flatMap((each) => {
      const isSold = isActive && deletedAt === null && each.isActive;
      const { pieces = 0, quantity = 0 } = sold.get(shelfKey(id, each.id)) ?? {};
      const variant = {
        soldQty: pieces,
        quantity,
        stock: manageStock ? Math.max(0, isSold ? each.stock : 0) : null,
      };
      return Object.entries(each.options).flatMap(([option, value]): Trait[] => {
        const kind = kindOf.get(option);
        return kind && value.trim() ? [{ kind, option, value: value.trim(), variant }] : [];
      });
    });
  });
}

function optionKind(name: string, values: readonly string[]): Kind {
  if (isColorOption(name)) return 'color';
  return isSizeOption(name, values) ? 'size' : 'other';
}

/**
 * Returns the options with sales: sizes, then colours, then all others, each with the best-selling first. Sizes in
 * letters and in numbers are separate options, because nobody buys shirts and shoes in one pack.
 */
function optionsOf(traits: readonly Trait[]): Option[] {
  const isLetter = ({ kind, value }: Trait) => kind === 'size' && placeOfSize(value) >= 0;
  const nameOf = ({ option }: Trait) => normalizeSearch(option);
  const groups = groupedBy(traits, (trait) => `${trait.kind} ${isLetter(trait)} ${nameOf(trait)}`);
  const lettered = new Set(traits.filter(isLetter).map(nameOf));
  const isTaken = traits.some((trait) => nameOf(trait) === 'numeracao');
  const numbered = isTaken ? 'Tamanho em números' : 'Numeração';
  return [...groups.values()]
    .flatMap((own) =>
      own.slice(0, 1).map((trait) => {
        const { kind, option } = trait;
        const sharesName = kind === 'size' && !isLetter(trait) && lettered.has(nameOf(trait));
        return optionOf(kind, sharesName ? numbered : option, own);
      }),
    )
    .filter(({ soldQty }) => soldQty > 0)
    .sort((a, b) => kinds.indexOf(a.kind) - kinds.indexOf(b.kind) || b.soldQty - a.soldQty);
}

function optionOf(kind: Kind, name: string, traits: readonly Trait[]): Option {
  const found = [...groupedBy(traits, ({ value }) => valueKey(kind, value)).values()]
    .map((own) => {
      const variants = own.map(({ variant }) => variant);
      return { value: usualName(own), variants, ...figuresOf(variants) };
    })
    .filter(({ soldQty, stock }) => soldQty > 0 || stock)
    .sort((a, b) => (kind === 'size' ? compareSizes(a.value, b.value) : b.soldQty - a.soldQty));
  const shares = splitByWeight(
    100,
    found.map(({ soldQty }) => soldQty),
  );
  return {
    kind,
    name,
    soldQty: roundQty(sumOf(found, ({ soldQty }) => soldQty)),
    variantsOf: new Map(found.map(({ value, variants }) => [value, variants])),
    values: found.map(({ variants, ...figures }, index) => ({
      ...figures,
      sharePercent: shares[index] ?? 0,
    })),
  };
}

/** Returns the key by which equal values are grouped: "Preta" and "Pretos" are the same colour. */
function valueKey(kind: Kind, value: string): string {
  const key = normalizeSearch(value);
  return kind === 'color' ? key.replace(/\W+/g, ' ').replace(/(?<=\w\w)[ao]?s?\b/g, '') : key;
}

/** Returns the value as it is written in the best-selling variant. */
function usualName(traits: readonly Trait[]): string {
  const [first] = traits.toSorted((a, b) => b.variant.soldQty - a.variant.soldQty);
  return first?.value ?? '';
}

function figuresOf(variants: readonly Variant[]) {
  const counted = variants.filter(({ stock }) => stock !== null);
  const stock = counted.length > 0 ? roundQty(sumOf(counted, (each) => each.stock ?? 0)) : null;
  // Variants without stock control are left out: how many there were is unknown.
  const sold = sumOf(counted, ({ quantity }) => quantity);
  const had = sold + (stock ?? 0);
  return {
    soldQty: roundQty(sumOf(variants, ({ soldQty }) => soldQty)),
    stock,
    sellThroughPercent: had > 0 ? roundHalfUp((sold * 100) / had) : null,
  };
}

/** Suggests how many pieces of each value to buy in a pack. Null: the option has only one value. */
function packOf({ name, values }: Option, packSize: number): SizeGridSuggestion | null {
  if (values.length < 2) return null;
  const pieces = splitByWeight(
    packSize,
    values.map(({ soldQty }) => soldQty),
  );
  const lines = values.map(({ value, sharePercent: percent }, index) => ({
    value,
    qty: pieces[index] ?? 0,
    percent,
  }));
  const parts = lines.filter(({ qty }) => qty > 0).map(({ value, qty }) => `${qty} ${value}`);
  return {
    packSize,
    optionName: name,
    text: `Num pacote de ${countLabel(packSize, 'peça', 'peças')}, compre ${joinList(parts)}.`,
    lines,
  };
}

/** Returns sales and stock for each combination of colour and size. Null: nothing that has both was sold. */
function crossTable(color: Option, size: Option): SizeGridCrossTable | null {
  const cells = [...size.variantsOf].flatMap(([sizeValue, ofSize]) => {
    const sized = new Set(ofSize);
    return [...color.variantsOf].flatMap(([colorValue, ofColor]) => {
      const { soldQty, stock } = figuresOf(ofColor.filter((variant) => sized.has(variant)));
      return soldQty > 0 || stock ? [{ color: colorValue, size: sizeValue, soldQty, stock }] : [];
    });
  });
  if (!cells.some(({ soldQty }) => soldQty > 0)) return null;
  return {
    colorOption: color.name,
    sizeOption: size.name,
    colors: [...color.variantsOf.keys()].filter((value) =>
      cells.some((cell) => cell.color === value),
    ),
    sizes: [...size.variantsOf.keys()].filter((value) => cells.some((cell) => cell.size === value)),
    cells,
  };
}
