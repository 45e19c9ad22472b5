import { isFractionalUnit } from '@torvi/contracts';
import { QuantityStepper } from '@torvi/ui';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import { parseMeasured } from '#core/quantity/quantities.ts';

interface PiecesFieldProps {
  label: string;
  unit: string;
  value: number;
  max?: number | undefined;
  onChange: (quantity: number) => void;
}

/** Asks for a quantity: with plus and minus buttons for pieces, as text for weights and lengths. */
export function PiecesField({ unit, label, max = Infinity, onChange, ...field }: PiecesFieldProps) {
  if (!isFractionalUnit(unit)) {
    return <QuantityStepper {...field} label={label} max={max} onChange={onChange} />;
  }
  return (
    <QtyInput
      {...field}
      size="sm"
      fractional
      read={(text) => parseMeasured(text, unit)}
      aria-label={label}
      onChange={(quantity) => onChange(Math.min(quantity, max))}
    />
  );
}
