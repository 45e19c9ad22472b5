/*
 * Edits the numbers behind distance-based delivery prices, with a live preview of the results
 * above the inputs. It keeps no state: values come in through `distance`, and an edit goes out
 * through `onChange` as the one field that changed. The new values then return as props and
 * reprice the preview.
 */
import {
  type DistancePricing,
  deliveryLimits,
  type FieldMessages,
  formatKm,
  formatMoney,
} from '@torvi/contracts';
import { DecimalField, MoneyField, Notice, SelectField } from '@torvi/ui';
import { DistancePrices } from './DistancePrices.tsx';

/**
 * Rounding steps offered in the select, in cents. Zero stands for no rounding.
 */
const steps = [
  { cents: 0, label: 'Sem arredondar' },
  { cents: 10, label: 'De R$ 0,10 em R$ 0,10' },
  { cents: 50, label: 'De R$ 0,50 em R$ 0,50' },
  { cents: 100, label: 'De R$ 1,00 em R$ 1,00' },
];

interface DistanceFieldsProps {
  distance: DistancePricing;
  /**
   * Receives just the changed fields, so the caller must merge them into the current settings.
   */
  onChange: (changes: Partial<DistancePricing>) => void;
  /**
   * Messages are looked up by the full path of the setting, such as
   * `localDelivery.distance.maxKm`.
   */
  errors: FieldMessages;
  /**
   * Not edited here, but handed on to the preview. Null means that no order value makes delivery
   * free.
   */
  freeAboveCents: number | null;
}

/**
 * Edits delivery prices by distance: a base fee that covers the first kilometres, and a price for each kilometre
 * beyond.
 */
export function DistanceFields({
  distance,
  onChange,
  errors,
  freeAboveCents,
}: DistanceFieldsProps) {
  const { baseFeeCents, includedKm, perKmCents, maxKm, roundToCents, roadFactor } = distance;
  // A saved step that isn't in the list, such as 25, gets an extra option, "De R$ 0,25 em R$
  // 0,25". Without it the select would have no option for its current value. The comparison is
  // strict, which is why the select's text value is converted to a number before it is reported.
  const isOwnStep = !steps.some(({ cents }) => cents === roundToCents);
  const own = formatMoney(roundToCents);
  // A base fee that covers more kilometres than the maximum radius brings up a warning and leaves
  // both values as typed, so the user can correct either one.
  return (
    <>
      <DistancePrices distance={distance} freeAboveCents={freeAboveCents} />
      {includedKm > maxKm && (
        <Notice tone="warning">
          A taxa base cobre mais km do que o raio máximo. Confira os dois valores.
        </Notice>
      )}
      <div className="grid grid-cols-2 gap-4">
        <MoneyField
          label="Taxa base"
          hint={`Cobre os primeiros ${formatKm(includedKm)}.`}
          value={baseFeeCents}
          onChange={(cents) => onChange({ baseFeeCents: cents })}
        />
        <DecimalField
          label="Km incluídos"
          hint="Na taxa base."
          error={errors['localDelivery.distance.includedKm']}
          suffix="km"
          decimals={1}
          max={deliveryLimits.includedKm.max}
          value={includedKm}
          onChange={(km) => onChange({ includedKm: km })}
        />
        <MoneyField
          label="Por km a mais"
          hint="Meio km cobra metade."
          value={perKmCents}
          onChange={(cents) => onChange({ perKmCents: cents })}
        />
        <DecimalField
          label="Raio máximo"
          hint="Acima disso a entrega própria não aparece."
          error={errors['localDelivery.distance.maxKm']}
          suffix="km"
          decimals={1}
          max={deliveryLimits.maxKm.max}
          value={maxKm}
          onChange={(km) => onChange({ maxKm: km })}
        />
        <SelectField
          label="Arredondar para cima"
          className="@max-[34rem]:col-span-2"
          value={roundToCents}
          onChange={({ target }) => onChange({ roundToCents: Number(target.value) })}
        >
          {steps.map(({ cents, label }) => (
            <option key={cents} value={cents}>
              {label}
            </option>
          ))}
          {isOwnStep && <option value={roundToCents}>{`De ${own} em ${own}`}</option>}
        </SelectField>
        <DecimalField
          label="Fator de rota"
          hint="Km de rua = linha reta × fator. 1,3 é a média das cidades brasileiras."
          error={errors['localDelivery.distance.roadFactor']}
          className="@max-[34rem]:col-span-2"
          suffix="×"
          max={deliveryLimits.roadFactor.max}
          value={roadFactor}
          onChange={(factor) => onChange({ roadFactor: factor })}
        />
      </div>
    </>
  );
}
