/*
 * Builds the Portuguese texts sent to customers about balances, payments and birthdays.
 */
import { firstName, greeting, storeNameWithNoun } from '@torvi/contracts';

export function balanceMessage(balanceCents: number, format: (cents: number) => string): string {
  // The sign is carried by the wording, so the amount is negated first: -1050 is formatted as
  // 1050.
  if (balanceCents < 0) return `Saldo em aberto: ${format(-balanceCents)}.`;
  if (balanceCents > 0) return `Você tem ${format(balanceCents)} de crédito na loja.`;
  return 'Sua conta está zerada. ✅';
}

export function paymentReceiptMessage(
  customerName: string,
  storeName: string,
  amount: string,
  balance: string,
): string {
  // `balance` is a complete sentence, such as `balanceMessage` returns, and goes on its own line.
  return `${greeting(customerName)} Recebemos seu pagamento de ${amount} na ${storeNameWithNoun(storeName)}. Obrigado! 💚\n${balance}`;
}

export function birthdayMessage(customerName: string, storeName: string): string {
  return `Feliz aniversário, ${firstName(customerName)}! 🎉🎂\nA equipe da ${storeNameWithNoun(storeName)} deseja um dia incrível pra você. Passa aqui pra ganhar um mimo especial! 💚`;
}
