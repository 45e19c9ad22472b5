export const paymentKeys = {
  gateways: ['payments', 'gateways'] as const,
};
