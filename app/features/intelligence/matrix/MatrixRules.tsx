/*
 * Puts the rules of the matrix in words, filled with the limits and counts of the current period.
 * Nothing is calculated here: the figures come from the matrix, while the factor 0,7 and the 10 %
 * band for a stable trend are fixed text. If the calculation changes, these sentences must change
 * with it.
 */
import { countLabel, type ProductMatrix, percentText } from '@torvi/contracts';
import { Collapsible } from '@torvi/ui';
import type { ReactNode } from 'react';

/** Explains how products are assigned to classes, with the limits that apply in this period. */
export function MatrixRules({ matrix }: { matrix: ProductMatrix }) {
  // `comparesSales` switches the popularity rule between sales and pieces, and adds the reason why
  // orders are counted. Charges of 0 drop the whole bracket that lists them.
  const { minOrders, days, chargesPercent, comparesSales, cutoffs } = matrix;
  // The two limits can be null, and their rules are then left out. The popularity rule shows a
  // division next to its result: for 20 products, 0,7 ÷ 20 is 3.5 %. `popularityPercent` arrives
  // ready, so it has to come from the same count for the sentence to be true.
  const { eligibleCount, popularityPercent, marginPercent } = cutoffs;
  return (
    <Collapsible title="Como a matriz decide" subtitle="As regras, com os números deste período">
      <ul className="grid max-w-184 gap-2.5 text-ink-2 text-label">
        <Rule term="Quem entra">
          produtos com pelo menos {minOrders}&nbsp;pedidos nos últimos {days}&nbsp;dias e custo
          cadastrado. Neste período,{' '}
          {countLabel(eligibleCount, 'produto entrou', 'produtos entraram')}.
        </Rule>
        {popularityPercent !== null && (
          <Rule term="Vende muito">
            participação {comparesSales ? 'nas vendas' : 'nas peças vendidas'} a partir de 0,7 ÷{' '}
            {eligibleCount}, ou seja, {percentText(popularityPercent, 2)} das{' '}
            {comparesSales
              ? 'vendas. Como há produtos vendidos por peso ou medida, contamos em quantos pedidos cada um saiu'
              : 'peças'}
            .
          </Rule>
        )}
        {marginPercent !== null && (
          <Rule term="Margem alta">
            margem de contribuição igual ou acima da média dos produtos analisados:{' '}
            {percentText(marginPercent)}.
          </Rule>
        )}
        <Rule term="Margem de contribuição">
          receita menos encargos
          {chargesPercent > 0 &&
            ` (${percentText(chargesPercent)} de imposto, cartão, comissão e outros)`}{' '}
          e menos o custo das peças.
        </Rule>
        <Rule term="Tendência">
          peças vendidas contra os {days} dias anteriores. Até 10% para mais ou para menos é
          estável.
        </Rule>
        <Rule term="No gráfico">
          as linhas de corte ficam no centro e cada metade é ampliada perto da linha, para separar
          produtos parecidos. Os números exatos estão na lista e aparecem ao tocar na bolinha.
        </Rule>
      </ul>
    </Collapsible>
  );
}

/**
 * One list entry with its term in bold. The colon is added here, so terms are passed without one.
 */
const Rule = ({ term, children }: { term: string; children: ReactNode }) => (
  <li>
    <b className="font-semibold text-ink">{term}:</b> {children}
  </li>
);
