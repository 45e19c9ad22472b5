import type { CashSession } from '@torvi/contracts';
import { useMoney } from '#core/money/useMoney.ts';
import { cashBeforeOpeningText } from './differenceText.ts';

/** Explains why the drawer may not hold its opening amount, if cash came in or went out after the last count. */
export function CashBeforeOpening({ session }: { session: CashSession }) {
  const text = cashBeforeOpeningText(session, useMoney());
  return text && <p className="pt-2 text-caption text-ink-2">{text}</p>;
}
