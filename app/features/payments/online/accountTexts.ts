import { type PaymentGateway, paymentProviderLabels } from '@torvi/contracts';
import type { BadgeTone } from '@torvi/ui';

type Status = { label: string; tone: BadgeTone };

/** Returns label and colour for the state of an account. Null: no account is connected. */
export function accountStatus(account: PaymentGateway | null): Status {
  if (!account) return { label: 'Não conectado', tone: 'neutral' };
  if (account.simulated) return { label: 'Simulador (teste)', tone: 'info' };
  if (!account.isActive) return { label: 'Pausado', tone: 'warning' };
  if (account.lastError) return { label: 'Com erro', tone: 'danger' };
  if (account.environment === 'sandbox') return { label: 'Modo de teste', tone: 'info' };
  return { label: 'Conectado', tone: 'success' };
}

export const accountName = ({ simulated, provider }: PaymentGateway) =>
  simulated ? 'Simulador (teste)' : paymentProviderLabels[provider];

/** Formats a duration in the largest whole unit: 2880 → "2 dias", 90 → "90 minutos". */
export function formatMinutes(minutes: number): string {
  const days = minutes / 1_440;
  if (Number.isInteger(days)) return days === 1 ? '1 dia' : `${days} dias`;
  const hours = minutes / 60;
  if (Number.isInteger(hours)) return hours === 1 ? '1 hora' : `${hours} horas`;
  return `${minutes} minutos`;
}
