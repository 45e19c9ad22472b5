/*
 * Fills the shared CoverageSheet with the wording for replenishment, while draft, limits and
 * saving stay in that sheet.
 */
import { CoverageSheet, type CoverageSheetProps } from '../../shared/CoverageSheet.tsx';

/** Lets the user change lead time and target days for purchase suggestions. */
export const CoverageParamsSheet = (props: CoverageSheetProps) => (
  <CoverageSheet
    {...props}
    words={{
      title: 'Prazo e cobertura',
      description: 'Usados na quantidade sugerida de cada peça.',
      leadHint: 'Dias entre pedir e a mercadoria chegar',
      target: {
        label: 'Estoque para quantos dias',
        hint: 'Depois que a compra chegar',
        name: 'Dias de estoque',
      },
      // With 2 sold per day, 10 + 30 days, 15 in stock and 5 on the way: 80 − 15 − 5 = 60.
      formula: () =>
        'Sugerido = venda por dia × (prazo + dias) − estoque − o que já está a caminho.',
      save: 'Recalcular',
    }}
  />
);
