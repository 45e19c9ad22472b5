import { CoverageSheet, type CoverageSheetProps } from '#features/stock/shared/CoverageSheet.tsx';

/** Edits the delivery time and the days of sales that a suggested purchase should cover. */
export const AdjustCoverageSheet = (props: CoverageSheetProps) => (
  <CoverageSheet
    {...props}
    words={{
      title: 'Ajustar a compra sugerida',
      description:
        'A sugestão cobre o prazo do fornecedor e mais os dias de venda que você quer garantir.',
      leadHint: 'Dias até a mercadoria chegar',
      target: {
        label: 'Cobrir quantos dias',
        hint: 'Dias de venda depois que chegar',
        name: 'Dias de venda a cobrir',
      },
      formula: ({ leadTimeDays, targetDays }) =>
        `Compra sugerida = venda média por dia × (${leadTimeDays} + ${targetDays} dias) − estoque − o que já foi pedido e não chegou.`,
      save: 'Aplicar',
    }}
  />
);
