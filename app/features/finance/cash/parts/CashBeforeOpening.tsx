import type { CashSession } from '@torvi/contracts';
import { useMoney } from '#core/money/useMoney.ts';
import { cashWhileClosedText } from './differenceText.ts';

/** Explains why the drawer may not hold its opening amount, if cash came in or went out after the last count. */
export function CashBeforeOpening({ session }: { session: CashSession }) {
  const money = useMoney();
  const { cashBeforeOpeningCents } = session;
  if (!cashBeforeOpeningCents) return null;
  return (
    <p className="pt-2 text-caption text-ink-2">
      {cashWhileClosedText(cashBeforeOpeningCents, money)} O troco inicial repete a contagem
      anterior.
    </p>
  );
}
