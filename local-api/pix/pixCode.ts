import { buildPixPayload, isValidPixKey, type PixCode } from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';
import { companyOf } from '../stores/stores.ts';

/** Returns a code with which customers can pay by Pix. Undefined: the store doesn't use Pix or has no valid key. */
export function pixPayload(call: Call, amountCents: number, txid?: string): string | undefined {
  const { name, city, settings } = companyOf(currentStore(call));
  const { enabled, key, keyType, merchantName, merchantCity } = settings.payment.pix;
  if (!enabled || !isValidPixKey(key, keyType)) return undefined;
  return buildPixPayload({
    key,
    keyType,
    merchantName: merchantName || name,
    merchantCity: merchantCity || (city ?? ''),
    amountCents,
    txid,
  });
}

export function demandPixCode(call: Call, amountCents: number, txid?: string): PixCode {
  const payload = pixPayload(call, amountCents, txid);
  // The app recognises this message by the words "chave Pix" and then links to the settings.
  if (!payload) throw refuse.unprocessable('Cadastre uma chave Pix válida para receber por Pix.');
  return { payload, amountCents };
}
