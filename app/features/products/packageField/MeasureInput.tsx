import { roundToDecimals } from '@torvi/contracts';
import { QtyTextInput } from '#core/quantity/QtyTextInput.tsx';
import { parseQty } from '#core/quantity/quantities.ts';

interface MeasureInputProps {
  value: number | null;
  /** Called with null when the field is emptied. */
  onChange: (measure: number | null) => void;
  /** Unit that is shown in the field: "g" or "cm". */
  suffix: string;
  /** True: whole numbers only. Otherwise one decimal is allowed. */
  integer?: boolean | undefined;
  id?: string | undefined;
  disabled?: boolean | undefined;
  placeholder?: string | undefined;
  'aria-invalid'?: true | undefined;
  'aria-describedby'?: string | undefined;
}

/** Lets the user enter a weight or a length. The field may stay empty. */
export const MeasureInput = ({ suffix, integer, ...field }: MeasureInputProps) => (
  <QtyTextInput
    {...field}
    inputMode={integer ? 'numeric' : 'decimal'}
    read={(typed) => {
      const measure = parseQty(typed);
      return measure === null ? null : roundToDecimals(measure, integer ? 0 : 1);
    }}
    trailing={<span className="text-label">{suffix}</span>}
    className="[&_input]:pr-9 [&_input]:pl-3 [&_input]:tabular-nums"
  />
);
