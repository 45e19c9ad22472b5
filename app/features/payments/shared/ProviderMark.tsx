import type { PaymentProvider } from '@torvi/contracts';
import { cx } from '@torvi/ui';

/** Initials and brand colours of the providers, the same in every theme. */
const marks = {
  mercadopago: { text: 'MP', classes: 'bg-[#0077c2]' },
  asaas: { text: 'A', classes: 'bg-[#1e4bd8]' },
} as const satisfies Record<PaymentProvider, object>;

/** Shows a provider's initials. Hidden from screen readers, since the name always stands beside them. */
export function ProviderMark({
  provider,
  size = 44,
}: {
  provider: PaymentProvider;
  size?: 32 | 44;
}) {
  const { text, classes } = marks[provider];
  return (
    <span
      aria-hidden="true"
      className={cx(
        'grid shrink-0 place-items-center font-bold text-[#fff] select-none',
        size === 44 ? 'size-11 rounded-xl text-body' : 'size-8 rounded-[9px] text-micro',
        classes,
      )}
    >
      {text}
    </span>
  );
}
