import { type OnlinePaymentMethod, onlineMethodLabels, onlineMethods } from '@torvi/contracts';
import { Chip, Spinner } from '@torvi/ui';

interface MethodChipsProps {
  label: string;
  chosen: readonly OnlinePaymentMethod[];
  onToggle: (method: OnlinePaymentMethod) => void;
  /** Payment method that is being saved. Its chip stays enabled, so that it keeps the focus. */
  running?: OnlinePaymentMethod | undefined;
  disabled?: boolean | undefined;
}

/** Selects which online payment methods an account receives. */
export function MethodChips({ label, chosen, onToggle, running, disabled }: MethodChipsProps) {
  return (
    <fieldset className="min-w-0">
      <legend className="mb-1.5 font-medium text-label">{label}</legend>
      <div className="flex min-h-11 flex-wrap items-center gap-x-1.5 gap-y-3">
        {onlineMethods.map((method) => (
          <Chip
            key={method}
            selected={chosen.includes(method)}
            icon={method === running ? <Spinner /> : undefined}
            disabled={disabled && method !== running}
            onClick={() => onToggle(method)}
          >
            {onlineMethodLabels[method]}
          </Chip>
        ))}
      </div>
    </fieldset>
  );
}
