import {
  type DeliveryType,
  formatMoney,
  normalizeCep,
  type ShippingSimulateRequest,
} from '@torvi/contracts';
import { Button, cx } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useShippingSimulation } from '#features/delivery/api/shipping.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { useCartTotals } from '../cart/useCartTotals.ts';

interface FeeByRulesProps {
  type: DeliveryType;
  zipCode: string;
  zoneId: string;
  feeCents: number;
  onUse: (feeCents: number) => void;
}

const kinds: Partial<Record<DeliveryType, string>> = { delivery: 'local', shipping: 'shipping' };

/** Suggests the delivery fee that follows from the store's rules, as in the online catalogue. */
export function FeeByRules({ type, zipCode, zoneId, feeCents, onUse }: FeeByRulesProps) {
  const lines = useCartStore((cart) => cart.lines);
  const { subtotalCents } = useCartTotals();
  const items = lines.flatMap(({ productId, quantity }) =>
    productId ? [{ productId, quantity }] : [],
  );
  const storeZipCode = useStoreZipCode(zoneId !== '');
  const { data } = useQuoted(type, {
    zipCode: normalizeCep(zipCode) ?? (type === 'delivery' ? storeZipCode : ''),
    zoneId: zoneId || null,
    subtotalCents,
    ...(items.length > 0 && { items }),
  });
  const onlyFee = useOnlyFee(type, subtotalCents);
  const fees = data?.options.flatMap(({ kind, available, priceCents }) =>
    kind === kinds[type] && available && priceCents !== null ? [priceCents] : [],
  );
  const ruledCents = fees && fees.length > 0 ? Math.min(...fees) : onlyFee;
  if (ruledCents === undefined || ruledCents === feeCents) return null;
  const fee = ruledCents === 0 ? 'grátis' : formatMoney(ruledCents);
  return (
    <p
      className={cx(
        '-mt-2 flex items-center gap-2 text-caption',
        feeCents === 0 ? 'font-medium text-warning' : 'text-ink-2',
      )}
    >
      Pelas suas regras: {fee}
      <Button
        variant="link"
        aria-label={`Usar a taxa das suas regras: ${fee}`}
        onClick={() => onUse(ruledCents)}
      >
        Usar
      </Button>
    </p>
  );
}

/**
 * Returns the store's own CEP, for calculating the fee for local delivery when the customer's CEP is unknown. Empty:
 * the fee depends on the customer's exact address, or the store has no CEP.
 */
function useStoreZipCode(isZoneChosen: boolean): string {
  const { zipCode, settings } = useMe().company;
  const { localDelivery, rules } = settings.delivery;
  const isFixed = localDelivery.feeMode === 'fixed' || isZoneChosen;
  const isTownWide = rules.every(({ scope }) => scope !== 'radius' && scope !== 'cep_ranges');
  return isFixed && isTownWide ? (zipCode ?? '') : '';
}

/**
 * Returns the fixed fee for local delivery if the store has no CEP, because the server can't calculate fees without
 * one. Undefined: the store has a CEP, its fee isn't fixed, or it has rules that change the fee.
 */
function useOnlyFee(type: DeliveryType, subtotalCents: number): number | undefined {
  const { zipCode, settings } = useMe().company;
  const { localDelivery, rules } = settings.delivery;
  const { feeMode, feeCents, freeAboveCents } = localDelivery;
  const isOnly = type === 'delivery' && feeMode === 'fixed' && rules.length === 0;
  if (!isOnly || normalizeCep(zipCode)) return undefined;
  return freeAboveCents && subtotalCents >= freeAboveCents ? 0 : feeCents;
}

/** Asks the server for the delivery fees. Offline there is no answer, and the user types the fee. */
function useQuoted(type: DeliveryType, request: ShippingSimulateRequest) {
  const mayAsk = usePermission(['settings.manage', 'orders.manage'], 'any');
  const canAsk = mayAsk && kinds[type] !== undefined && normalizeCep(request.zipCode) !== null;
  return useShippingSimulation(canAsk ? request : null);
}
