import { Field, type InputProps } from '@torvi/ui';
import { QtyTextInput } from '#core/quantity/QtyTextInput.tsx';
import { parseMeasured } from '#core/quantity/quantities.ts';

interface MeasureFieldProps extends Omit<InputProps, 'value' | 'onChange' | 'max'> {
  label: string;
  unit: string;
  /** 0: the field is empty. */
  value: number;
  onChange: (quantity: number) => void;
}

/** Asks for the quantity of a product sold by weight or measure. */
export const MeasureField = ({ label, unit, value, onChange, ...input }: MeasureFieldProps) => (
  <Field label={label}>
    {(control) => (
      <QtyTextInput
        {...control}
        {...input}
        isMeasure
        trailing={unit}
        value={value || null}
        read={(typed) => parseMeasured(typed, unit) || null}
        onChange={(quantity) => onChange(quantity ?? 0)}
      />
    )}
  </Field>
);
