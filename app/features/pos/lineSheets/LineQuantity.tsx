import {
  Field,
  Input,
  QuantityStepper,
  replacedByTyping,
  scannedCode,
  useCodeTakenBack,
} from '@torvi/ui';
import { formatQtyInput, parseMeasured } from '#core/quantity/quantities.ts';
import type { CartLine } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { isFractionalLine } from '../feedback/isFractionalLine.ts';

interface LineQuantityProps {
  line: CartLine;
  value: string;
  onChange: (text: string) => void;
}

/** Weights and lengths are typed, pieces are counted. */
export function LineQuantity({ line, value, onChange }: LineQuantityProps) {
  const quantity = parseMeasured(value, line.unit);
  const noteUnknownCode = useCartStore((cart) => cart.noteUnknownCode);
  const takeBackCode = useCodeTakenBack(value, (before) => {
    onChange(before);
    // The next article is on the counter already: it must not leave without a word.
    const code = scannedCode();
    if (code !== undefined) noteUnknownCode(code);
  });
  if (!isFractionalLine(line)) {
    return (
      <div className="flex items-center justify-between">
        <span className="text-label font-medium">Quantidade</span>
        <QuantityStepper
          min={1}
          value={quantity ?? 1}
          onChange={(pieces) => onChange(formatQtyInput(pieces))}
        />
      </div>
    );
  }

  return (
    <Field label="Quantidade">
      {(control) => (
        <Input
          {...control}
          {...replacedByTyping}
          autoFocus
          inputMode="decimal"
          autoComplete="off"
          trailing={line.unit}
          value={value}
          onChange={(event) => onChange(event.target.value)}
          onKeyDown={takeBackCode}
          onBlur={() => quantity !== null && onChange(formatQtyInput(quantity))}
        />
      )}
    </Field>
  );
}
