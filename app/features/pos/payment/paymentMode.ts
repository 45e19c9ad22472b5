const modes = {
  /** Sale that is paid and completed now. */
  venda: {
    title: 'Pagamento',
    totalLabel: 'Total a receber',
  },
  /** Order to be prepared or delivered later. Part of it may be paid in advance. */
  pedido: {
    title: 'Salvar pedido',
    totalLabel: 'Total do pedido',
  },
  /** Items that the customer takes home on trial. */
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
