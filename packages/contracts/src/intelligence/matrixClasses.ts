import type { StatusTone } from '../tone.ts';

/** Classes of products by sales and profit margin, from the best to the worst. */
export const matrixClassOrder = ['estrela', 'carro_chefe', 'joia_escondida', 'encalhe'] as const;
export type ProductMatrixClass = (typeof matrixClassOrder)[number];

export const productMatrixClasses: Readonly<
  Record<
    ProductMatrixClass,
    { label: string; plural: string; summary: string; recommendation: string; tone: StatusTone }
  >
> = {
  estrela: {
    label: 'Estrela',
    plural: 'Estrelas',
    summary: 'Vende muito e dá boa margem.',
    recommendation:
      'Proteja o estoque para não faltar numeração e dê destaque na vitrine e no catálogo.',
    tone: 'success',
  },
  carro_chefe: {
    label: 'Carro-chefe',
    plural: 'Carros-chefe',
    summary: 'Vende muito, mas a margem é baixa.',
    recommendation:
      'Revise o custo com o fornecedor ou suba o preço aos poucos. Use a peça para atrair clientes e ofereça junto peças de margem maior.',
    tone: 'warning',
  },
  joia_escondida: {
    label: 'Joia escondida',
    plural: 'Joias escondidas',
    summary: 'Margem boa, mas vende pouco.',
    recommendation:
      'Dê vitrine: fotos melhores, destaque no catálogo e combinações em looks com as Estrelas.',
    tone: 'info',
  },
  encalhe: {
    label: 'Encalhe',
    plural: 'Encalhes',
    summary: 'Vende pouco e com margem baixa.',
    recommendation:
      'Faça promoção, monte kits ou leve para a liquidação. Se continuar parado, tire de linha.',
    tone: 'danger',
  },
};

/** Reasons why a product has no class yet: too few orders, no known cost, or no sale. */
export type MatrixWaitingReason = 'poucos_pedidos' | 'sem_custo' | 'sem_venda';

export function matrixReasonText(
  reason: MatrixWaitingReason | null,
  orders: number,
  minOrders = 5,
): string {
  switch (reason) {
    case 'poucos_pedidos':
      return `${orders} de ${minOrders} pedidos`;
    case 'sem_custo':
      return 'Sem custo cadastrado';
    case 'sem_venda':
      return 'Sem venda no período';
    default:
      return '';
  }
}
