import {
  chargedPriceCents,
  formatMoney,
  type IntelligenceHighlight,
  type IntelligenceHighlights,
  percentText,
  piecesLabel,
  verbOf,
} from '@torvi/contracts';
import { nameOf } from '../products/stockedItems.ts';
import type { Call } from '../server/call.ts';
import type { CoveredItem } from '../stock/stockCoverage.ts';
import { type Findings, findingDays } from './findings.ts';
import { idleReasons, lossText, soldPiecesText, within } from './findingTexts.ts';
import type { JudgedProduct } from './judgedProducts.ts';
import { recentFindings } from './recentFindings.ts';

type Told = Omit<IntelligenceHighlight, 'id' | 'kind'> | false | null | undefined;

const page = '/inteligencia';

/** Returns short sentences about the store's sales and stock, the most useful first. */
export function highlightsFor(call: Call): IntelligenceHighlights {
  const { findings, mayBeOutdated } = recentFindings(call);
  const seesCosts = call.can('products.view_cost');
  const { runningOut, loss, star, rising, hiddenGem } = findings;
  const told: Record<string, Told> = {
    stockout: runningOut[0] && stockout(runningOut[0]),
    loss: seesCosts && loss && biggestLoss(loss),
    idle_capital: idleCapital(findings, seesCosts),
    pair: pair(findings),
    star: star && bestSeller(star, seesCosts),
    trend: rising && {
      tone: 'success',
      text: `${rising.product.name} vendeu ${percentText(rising.morePercent, 0)} mais que nos ${findingDays} dias anteriores: ${soldPiecesText(rising)}.`,
      link: `${page}?aba=matriz`,
    },
    hidden_gem: hiddenGem && gem(hiddenGem, seesCosts),
  };
  return {
    generatedAt: findings.generatedAt,
    ...(mayBeOutdated && { mayBeOutdated }),
    items: Object.entries(told).flatMap(([kind, each]) =>
      each ? [{ id: kind, kind, ...each }] : [],
    ),
  };
}

function stockout({ item, status, stock, soldQty, coverageDays }: CoveredItem): Told {
  const { unit } = item.product;
  const link = `${page}?aba=estoque&filtro=${status}`;
  if (status === 'ruptura') {
    const text = `${nameOf(item)} acabou. Vendeu ${piecesLabel(soldQty, unit)} ${within}.`;
    return { tone: 'danger', text, body: 'Reponha para não perder mais vendas.', link };
  }
  const days = Math.floor(coverageDays ?? 0);
  const soon = ['hoje', 'amanhã'][days] ?? `em ${days} dias`;
  const left = `${verbOf(stock, 'Resta', 'Restam')} ${piecesLabel(stock, unit)}`;
  return { tone: 'warning', text: `${nameOf(item)} acaba ${soon}. ${left}.`, link };
}

const biggestLoss = (loss: JudgedProduct): Told => ({
  tone: 'danger',
  text: `${loss.product.name} ${lossText(loss)}`,
  body: 'Confira o preço ou negocie o custo antes de repor.',
  link: `${page}?aba=matriz&classe=${loss.class}`,
});

function idleCapital({ idle }: Findings, seesCosts: boolean): Told {
  if (!idle) return null;
  const { why, whyWithCosts } = idleReasons(idle);
  return {
    tone: 'warning',
    text: (seesCosts && whyWithCosts) || why,
    link: `${page}?aba=estoque&filtro=parados`,
  };
}

function pair({ pair }: Findings): Told {
  return (
    pair && {
      tone: 'info',
      text: `${percentText(pair.confidence, 0)} de quem leva ${pair.from.name} leva também ${pair.to.name}.`,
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
    text: `${product.name} ${earned} ${within}, com ${soldPiecesText(star)}.`,
    link: `${page}?aba=matriz&classe=estrela`,
  };
}

function gem(found: JudgedProduct, seesCosts: boolean): Told {
  const { product, marginPercent } = found;
  const worth = seesCosts
    ? `deixa ${percentText(marginPercent ?? 0, 0)} de margem`
    : `sai por ${formatMoney(chargedPriceCents(product))}`;
  return {
    tone: 'info',
    text: `${product.name} ${worth}, mas só vendeu ${soldPiecesText(found)} ${within}.`,
    link: `${page}?aba=matriz&classe=joia_escondida`,
  };
}
