/*
 * Checks a coupon form before it is sent and translates the server's objections back to the same
 * fields. `couponFaults` works out a message or a falsy value for each field that has a rule and
 * keeps the messages. `toCouponFormFields` needs the discount type, because the request has a
 * single discount value where the form has two fields.
 */
import type { DayKey, FieldMessages } from '@torvi/contracts';
import { topLevelField } from '#core/form/useForm.ts';
import { couponCodeFault } from '../shared/couponCode.ts';
import type { CouponForm } from '../shared/couponForm.ts';

interface CouponSurroundings {
  /** Codes of the store's other coupons. */
  taken: readonly string[];
  today: DayKey;
  /** Stored end date of the coupon. Accepted even if it has passed. */
  storedEnd: DayKey;
}

/** Returns the form's errors by field, in the order in which the fields are on the page. */
export function couponFaults(
  form: CouponForm,
  { taken, today, storedEnd }: CouponSurroundings,
): FieldMessages {
  const { code, discountType, percent, fixedCents, startDate, endDate, scope } = form;
  const isTaken = taken.includes(code) && 'Já existe um cupom com este código';
  // An empty limit means no limit. It is tested first because `Number('')` is 0 too.
  const isZero = (limit: string) => limit !== '' && Number(limit) === 0;
  // Day keys compare as text. An empty start date raises no fault, since no text sorts before ''.
  // One and the same day for both is accepted.
  const isBeforeStart = endDate < startDate && 'O fim precisa ser depois do início';
  const isOver = endDate !== storedEnd && endDate < today && 'O fim precisa ser hoje ou depois';
  const atLeastOne = 'Use um número a partir de 1';

  // The order of these keys is the order of the result, so a new field belongs at its place on the
  // page.
  const faults: Partial<Record<keyof CouponForm, string | false | undefined>> = {
    code: couponCodeFault(code) ?? isTaken,
    percent: discountType === 'percent' && percentFault(percent),
    fixedCents: discountType === 'fixed' && fixedCents <= 0 && 'Informe o valor do desconto',
    endDate: endDate !== '' && (isBeforeStart || isOver),
    maxRedemptions: isZero(form.maxRedemptions) && atLeastOne,
    maxRedemptionsPerCustomer: isZero(form.maxRedemptionsPerCustomer) && atLeastOne,
    categoryIds:
      scope === 'categories' && form.categoryIds.length === 0 && 'Escolha pelo menos uma categoria',
    productIds:
      scope === 'products' && form.productIds.length === 0 && 'Escolha pelo menos um produto',
  };
  return Object.fromEntries(
    Object.entries(faults).flatMap(([name, fault]) => (fault ? [[name, fault]] : [])),
  );
}

/**
 * The range is tested first: 0.5 gets the range message, 12.5 the one about whole numbers.
 */
function percentFault(percent: number): string | undefined {
  if (percent < 1 || percent > 100) return 'Percentual entre 1 e 100';
  return Number.isInteger(percent) ? undefined : 'Percentual entre 1 e 100, sem vírgula';
}

/** Returns the server's error messages by form field. Some fields have another name in the request. */
export function toCouponFormFields(
  objections: FieldMessages,
  { discountType }: Pick<CouponForm, 'discountType'>,
): FieldMessages {
  const typedIn: Partial<Record<string, keyof CouponForm>> = {
    discountValue: discountType === 'fixed' ? 'fixedCents' : 'percent',
    startsAt: 'startDate',
    endsAt: 'endDate',
  };
  const messages: Record<string, string> = {};
  for (const [path, message] of Object.entries(objections)) {
    const field = topLevelField(path);
    // If two objections lead to the same field, the first message stays.
    messages[typedIn[field] ?? field] ??= message;
  }
  return messages;
}
