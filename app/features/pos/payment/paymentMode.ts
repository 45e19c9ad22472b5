const modes = {
  /** Paid now, and over. */
  venda: {
    title: 'Pagamento',
    totalLabel: 'Total a receber',
  },
  /** To be prepared or delivered; part of it may be paid in advance. */
  pedido: {
    title: 'Salvar pedido',
    totalLabel: 'Total do pedido',
  },
  /** Pieces that the customer takes home to choose from. */
  condicional: {
    title: 'Condicional',
    totalLabel: 'Total do pedido',
  },
};

export type PaymentMode = keyof typeof modes;

export const modeTexts: Readonly<Record<PaymentMode, { title: string; totalLabel: string }>> =
  modes;

export function paymentModeOf(text: string | null): PaymentMode {
  return text === 'pedido' || text === 'condicional' ? text : 'venda';
}
