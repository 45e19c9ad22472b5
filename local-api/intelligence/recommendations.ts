import {
  type AiRecommendation,
  chargedPriceCents,
  countLabel,
  formatMoney,
  formatQuantity,
  groupedBy,
  joinList,
  type PermissionKey,
  type PriceRoundingMode,
  percentText,
  piecesLabel,
  roundPrice,
  roundQty,
  sumOf,
  verbOf,
} from '@torvi/contracts';
import type { StoredProduct } from '../products/products.ts';
import type { StoreCall } from '../server/call.ts';
import type { CoveredItem } from '../stock/stockCoverage.ts';
import { currentStore } from '../stores/currentStore.ts';
import { companyOf } from '../stores/stores.ts';
import { pressingBills, totalText } from './alerts.ts';
import type { Findings } from './findings.ts';
import { idleReasons, lossText, soldPiecesText, within } from './findingTexts.ts';
import type { JudgedProduct } from './judgedProducts.ts';

/** A recommendation as it is stored for the whole team. Members get only what they may see. */
export interface KeptRecommendation extends AiRecommendation {
  why: string;
  /** Replaces `why` for users who may see costs. */
  whyWithCosts?: string | undefined;
  /** Permission that users need to see the recommendation. Absent: none. */
  right?: PermissionKey;
}

/** Factors for a suggested price increase. `wanted`: before rounding. `most`: highest factor after rounding. */
const raise = { wanted: 1.08, most: 1.15 };

/** Turns findings into recommendations, the most urgent first. */
export function recommendationsFrom(call: StoreCall, findings: Findings): KeptRecommendation[] {
  const { rounding } = companyOf(currentStore(call)).settings.pricing;
  const { runningOut, underpriced, hiddenGem, loss } = findings;
  const [first, ...others] = groupedBy(runningOut, ({ item }) => item.product).values();
  return [
    first && restock(first),
    overdueBills(call),
    loss && endLoss(loss),
    others.length > 0 && restockOthers(others.length),
    underpriced && raisePrice(underpriced, rounding),
    sellIdleStock(findings),
    hiddenGem && showOff(hiddenGem),
    sellTogether(findings),
  ]
    .filter((each) => !!each)
    .sort((a, b) => a.priority - b.priority);
}

/** Recommends to restock a product. `items` are those of its variants that are running out. */
function restock(items: readonly CoveredItem[]): KeptRecommendation | undefined {
  const [first] = items;
  if (!first) return undefined;

  const { name, unit } = first.item.product;
  const total = (figureOf: (item: CoveredItem) => number) =>
    roundQty(sumOf(items, (item) => Math.max(0, figureOf(item))));
  const left = total(({ stock }) => stock);
  const rest =
    left > 0 ? `${verbOf(left, 'resta', 'restam')} ${piecesLabel(left, unit)}` : 'não resta nada';
  const variants = items.flatMap(({ item }) => item.variant?.name ?? []);
  const shares = items.map(
    ({ suggestedQty, item }) => `${formatQuantity(suggestedQty, unit)} ${item.variant?.name}`,
  );
  const few = variants.length > 0 && variants.length <= 3;
  return {
    priority: 1,
    area: 'estoque',
    title: few ? `Reponha ${name}: ${joinList(variants)}` : `Reponha ${name}`,
    why: `vendeu ${piecesLabel(
      total(({ soldQty }) => soldQty),
      unit,
    )} ${within} e ${rest}.`,
    action: `peça ${piecesLabel(
      total(({ suggestedQty }) => suggestedQty),
      unit,
    )} ao fornecedor${few && variants.length > 1 ? `: ${joinList(shares)}` : ''}.`,
  };
}

const restockOthers = (count: number): KeptRecommendation => ({
  priority: 2,
  area: 'compras',
  title: 'Monte o próximo pedido de compra',
  why:
    count === 1
      ? 'mais 1 produto que vende acabou ou acaba em até 7 dias.'
      : `mais ${count} produtos que vendem acabaram ou acabam em até 7 dias.`,
  action: 'abra a lista do que repor e peça tudo de uma vez.',
});

function overdueBills(call: StoreCall): KeptRecommendation | undefined {
  const { late } = pressingBills(call);
  if (late.length === 0) return undefined;
  return {
    priority: 1,
    area: 'financeiro',
    title: late.length === 1 ? 'Pague a conta vencida' : 'Pague as contas vencidas',
    why: `${countLabel(late.length, 'conta vencida soma', 'contas vencidas somam')} ${totalText(late)}.`,
    action: 'comece pela mais antiga, para não acumular juros.',
    right: 'finance.view',
  };
}

const endLoss = (loss: JudgedProduct): KeptRecommendation => ({
  priority: 1,
  area: 'precos',
  title: `Confira o preço de ${loss.product.name}`,
  why: lossText(loss),
  action: 'veja se o preço de hoje cobre o custo e as taxas, ou negocie com o fornecedor.',
  right: 'products.view_cost',
});

function raisePrice(found: JudgedProduct, rounding: PriceRoundingMode): KeptRecommendation {
  const { product, marginPercent } = found;
  const priceCents = hasOnePrice(product) && higherPrice(chargedPriceCents(product), rounding);
  const sold = `vendeu ${soldPiecesText(found)} ${within}`;
  return {
    priority: 2,
    area: 'precos',
    title: `Suba o preço de ${product.name}`,
    why: `${sold} e está entre os que mais saem.`,
    whyWithCosts: `${sold}, com margem de ${percentText(marginPercent ?? 0, 0)}, abaixo da média da loja.`,
    action: priceCents
      ? `teste ${formatMoney(priceCents)} por duas semanas.`
      : 'suba aos poucos, ou ofereça em kits com peças mais caras.',
  };
}

/** Tells whether customers pay the product's price for all its active variants. */
function hasOnePrice(product: StoredProduct): boolean {
  return product.variants
    .filter(({ isActive }) => isActive)
    .every((variant) => chargedPriceCents(product, variant) === chargedPriceCents(product));
}

/**
 * Returns a slightly higher, rounded price. Undefined: no rounded price is close enough, as with very cheap products.
 */
function higherPrice(cents: number, rounding: PriceRoundingMode): number | undefined {
  return [rounding, 'ten_cents' as const]
    .map((mode) => roundPrice(cents * raise.wanted, mode))
    .find((price) => price > cents && price <= cents * raise.most);
}

function sellIdleStock({ idle }: Findings): KeptRecommendation | undefined {
  const [first] = idle?.items ?? [];
  if (!idle || !first) return undefined;

  return {
    priority: 2,
    area: 'estoque',
    title: 'Transforme peças paradas em dinheiro',
    ...idleReasons(idle),
    action: `faça uma promoção ou um kit, começando por ${first.label}.`,
  };
}

function showOff(found: JudgedProduct): KeptRecommendation {
  const { product, marginPercent } = found;
  const photo = product.mediaIds.length > 0 ? 'troque a foto' : 'tire uma boa foto';
  const place = product.isFeatured
    ? 'mostre a peça também no balcão'
    : 'coloque a peça nos destaques do catálogo';
  const few = `só saíram ${soldPiecesText(found)} ${within}`;
  return {
    priority: 3,
    area: 'vitrine',
    title: `Dê mais destaque a ${product.name}`,
    why: `${few}, e a peça merece ser vista.`,
    whyWithCosts: `a margem é de ${percentText(marginPercent ?? 0, 0)}, mas ${few}.`,
    action: `${photo} e ${place}.`,
  };
}

function sellTogether({ pair }: Findings): KeptRecommendation | undefined {
  if (!pair) return undefined;
  return {
    priority: 3,
    area: 'vendas',
    title: `Ofereça ${pair.to.name} a quem leva ${pair.from.name}`,
    why: `${percentText(pair.confidence, 0)} de quem leva uma peça leva também a outra.`,
    action: 'deixe as duas lado a lado no balcão e monte um kit.',
  };
}
