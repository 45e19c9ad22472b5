/*
 * Edits the period in which a coupon is valid and how often it may be used. The card has no state
 * of its own: each control reads a field of `form.values` and writes it back through `form.set`.
 * The shortcut chips and the second date input share `endDate`, so using one updates the other.
 * Limits are kept in the form as strings of digits, and `LimitInput` converts them to and from the
 * numbers its inner input works with.
 */
import { addDays, type DayKey, monthOf, monthRange } from '@torvi/contracts';
import { Card, CardBody, CardHeader, Chip, type FieldControl, SwitchRow } from '@torvi/ui';
import { DayInput } from '#core/form/DayInput.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { QtyTextInput } from '#core/quantity/QtyTextInput.tsx';
import { parsePieces } from '#core/quantity/quantities.ts';
import { useToday } from '#core/session/useToday.ts';
import type { CouponFormState } from './useCouponForm.ts';

/**
 * The start date is passed as the minimum of the end date input, so the two fields depend on each
 * other in that direction only.
 */
export function ValidityCard({ form }: { form: CouponFormState }) {
  const { values, set } = form;
  const { startDate, endDate } = values;
  const today = useToday();
  // The shortcuts count from today, not from the start date. On 10 March they give no date, 17
  // March, 9 April and 31 March. A chip is selected when its day equals `endDate`, so two can be
  // selected at once: on 24 March, both '7 dias' and 'Fim do mês' give 31 March. That is why the
  // label, not the day, is the key.
  const ends: { label: string; day: DayKey }[] = [
    { label: 'Sem prazo', day: '' },
    { label: '7 dias', day: addDays(today, 7) },
    { label: '30 dias', day: addDays(today, 30) },
    { label: 'Fim do mês', day: monthRange(monthOf(today)).to },
  ];

  // The two limits differ in size: seven digits for all uses together, four for the uses of one
  // customer.
  return (
    <Card>
      <CardHeader
        title="Validade e limites"
        subtitle="Deixe em branco para não ter prazo nem limite."
      />
      <CardBody className="grid grid-cols-1 gap-4 pb-1 sm:pb-2">
        <div className="grid grid-cols-1 gap-x-3 gap-y-4 md:grid-cols-2">
          <div className="grid grid-cols-2 content-start gap-3">
            <FormField form={form} name="startDate" label="Começa em">
              {(control) => (
                <DayInput
                  {...control}
                  value={startDate}
                  onChange={(day) => set({ startDate: day })}
                />
              )}
            </FormField>
            <FormField form={form} name="endDate" label="Termina em">
              {(control) => (
                <DayInput
                  {...control}
                  min={startDate}
                  value={endDate}
                  onChange={(day) => set({ endDate: day })}
                />
              )}
            </FormField>
            {/* biome-ignore lint/a11y/useSemanticElements: a fieldset can't be a grid everywhere */}
            <div
              role="group"
              aria-label="Atalhos de término"
              className="col-span-full grid grid-cols-2 gap-2 md:flex md:flex-wrap md:gap-1.5"
            >
              {ends.map(({ label, day }) => (
                <Chip
                  key={label}
                  selected={day === endDate}
                  className="justify-center max-md:h-9 md:px-2.5 md:text-caption md:[&_svg]:hidden"
                  onClick={() => set({ endDate: day })}
                >
                  {label}
                </Chip>
              ))}
            </div>
          </div>
          <div className="grid grid-cols-2 content-start gap-3">
            <FormField form={form} name="maxRedemptions" label="Limite de usos" hint="No total">
              {(control) => (
                <LimitInput
                  {...control}
                  value={values.maxRedemptions}
                  onChange={(maxRedemptions) => set({ maxRedemptions })}
                  maxDigits={7}
                />
              )}
            </FormField>
            <FormField
              form={form}
              name="maxRedemptionsPerCustomer"
              label="Por cliente"
              hint="Vezes por cliente"
            >
              {(control) => (
                <LimitInput
                  {...control}
                  value={values.maxRedemptionsPerCustomer}
                  onChange={(maxRedemptionsPerCustomer) => set({ maxRedemptionsPerCustomer })}
                  maxDigits={4}
                />
              )}
            </FormField>
          </div>
        </div>
        <SwitchRow
          title="Apenas na primeira compra"
          description="Só para quem nunca comprou na loja."
          checked={values.firstPurchaseOnly}
          onCheckedChange={(firstPurchaseOnly) => set({ firstPurchaseOnly })}
          className="border-line border-t"
        />
      </CardBody>
    </Card>
  );
}

/**
 * Includes the props that `FormField` hands to its control, which `LimitInput` passes on untouched
 * to the inner input.
 */
interface LimitInputProps extends FieldControl {
  /**
   * The digits as the form keeps them: '25' is shown as 25, and an empty string becomes `null`,
   * which leaves the placeholder visible. The string '0' isn't empty, so it is shown as 0.
   */
  value: string;
  /**
   * Gets the limit as a string again, or an empty string when the field is cleared. The `??` in
   * the conversion matters, because `||` would turn a limit of 0 into an empty one, which means
   * unlimited.
   */
  onChange: (digits: string) => void;
  /**
   * Sets the highest number accepted, as ten to this power minus one: 4 digits allow up to 9999,
   * and 7 digits up to 9999999.
   */
  maxDigits: number;
}

/** Shows an input for a maximum number of uses. Empty means unlimited. */
const LimitInput = ({ value, onChange, maxDigits, ...control }: LimitInputProps) => (
  <QtyTextInput
    {...control}
    placeholder="Ilimitado"
    value={value ? Number(value) : null}
    read={parsePieces}
    max={10 ** maxDigits - 1}
    onChange={(limit) => onChange(String(limit ?? ''))}
  />
);
