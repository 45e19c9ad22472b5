import {
  countLabel,
  formatMoney,
  formatPercentPlain,
  formatQuantity,
  type IntelligenceHighlight,
  type IntelligenceHighlights,
  type StockCoverageItem,
} from '@torvi/contracts';
import { chargedPriceCents } from '../products/prices.ts';
import type { Call } from '../server/call.ts';
import { type Findings, findingDays, findingsOf } from './findings.ts';
import type { JudgedProduct } from './judgedProducts.ts';

type Told = Omit<IntelligenceHighlight, 'id' | 'kind'> | null | undefined;

const page = '/inteligencia';
const within = `em ${findingDays} dias`;

/** What the figures have to say, in a few sentences, the most useful first. */
export function highlightsFor(call: Call): IntelligenceHighlights {
  const findings = findingsOf(call);
  const seesCosts = call.can('products.view_cost');
  const { runningOut, star, rising, hiddenGem } = findings;
  const told: Record<string, Told> = {
    stockout: runningOut[0] && stockout(runningOut[0]),
    idle_capital: idleCapital(findings, seesCosts),
    pair: pair(findings),
    star: star && bestSeller(star, seesCosts),
    trend: rising && {
      tone: 'success',
      text: `${rising.product.name} vendeu ${formatPercentPlain(rising.morePercent, 0)} mais que nos ${findingDays} dias anteriores: ${piecesOf(rising)}.`,
      body: 'Confira a grade antes que falte numeração.',
      link: `${page}?aba=matriz`,
    },
    hidden_gem: hiddenGem && gem(hiddenGem, seesCosts),
  };
  return {
    generatedAt: findings.generatedAt,
    items: Object.entries(told).flatMap(([kind, each]) =>
      each ? [{ id: kind, kind, ...each }] : [],
    ),
  };
}

/** "8 peças", "2,5 m". */
export const pieces = (quantity: number, unit = 'un') =>
  unit === 'un' ? countLabel(quantity, 'peça', 'peças') : formatQuantity(quantity, unit);

export const piecesOf = ({ quantity, product }: JudgedProduct) => pieces(quantity, product.unit);

function stockout({ label, status, stock, unit, soldQty, coverageDays }: StockCoverageItem): Told {
  const link = `${page}?aba=estoque&filtro=${status}`;
  const body = 'Reponha antes de acabar para não perder vendas.';
  if (status === 'ruptura') {
    const text = `${label} acabou. Vendeu ${pieces(soldQty, unit)} ${within}.`;
    return { tone: 'danger', text, body: 'Reponha para não perder mais vendas.', link };
  }
  const days = Math.floor(coverageDays ?? 0);
  const soon = ['hoje', 'amanhã'][days] ?? `em ${days} dias`;
  const left = `${stock === 1 ? 'Resta' : 'Restam'} ${pieces(stock, unit)}`;
  return { tone: 'warning', text: `${label} acaba ${soon}. ${left}.`, body, link };
}

function idleCapital({ idle }: Findings, seesCosts: boolean): Told {
  if (!idle) return null;
  const { units, days, costCents, valueCents, unitsWithoutCost } = idle;
  const still = `${pieces(units)} sem venda há ${days} dias`;
  return {
    tone: 'warning',
    text:
      seesCosts && costCents && unitsWithoutCost === 0
        ? `${formatMoney(costCents)} estão em ${still}.`
        : `${still} valem ${formatMoney(valueCents)} pelo preço de venda.`,
    body: 'Promoção, kit ou liquidação liberam esse dinheiro.',
    link: `${page}?aba=estoque&filtro=parados`,
  };
}

function pair({ pair }: Findings): Told {
  return (
    pair && {
      tone: 'info',
      text: `${formatPercentPlain(pair.confidence, 0)} de quem leva ${pair.from.name} leva também ${pair.to.name}.`,
      body: 'Ofereça as duas peças juntas no balcão e no catálogo.',
      link: `${page}?aba=juntos`,
    }
  );
}

function bestSeller(star: JudgedProduct, seesCosts: boolean): Told {
  const { product, profitCents, revenueCents } = star;
  const earned = seesCosts
    ? `deu ${formatMoney(profitCents)} de lucro`
    : `vendeu ${formatMoney(revenueCents)}`;
  return {
    tone: 'success',
    text: `${product.name} ${earned} ${within}, com ${piecesOf(star)}.`,
    body: 'Proteja a grade e dê destaque na vitrine.',
    link: `${page}?aba=matriz&classe=estrela`,
  };
}

function gem(found: JudgedProduct, seesCosts: boolean): Told {
  const { product, marginPercent } = found;
  const worth = seesCosts
    ? `deixa ${formatPercentPlain(marginPercent ?? 0, 0)} de margem`
    : `sai por ${formatMoney(chargedPriceCents(product))}`;
  return {
    tone: 'info',
    text: `${product.name} ${worth}, mas só vendeu ${piecesOf(found)} ${within}.`,
    body: 'Margem boa merece fotos melhores e vitrine.',
    link: `${page}?aba=matriz&classe=joia_escondida`,
  };
}
