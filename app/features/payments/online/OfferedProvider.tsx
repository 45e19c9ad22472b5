/*
 * Draws the row of a provider without an account: the texts come from `providerTexts`, and the
 * button only calls `onConnect`, so the parent decides what connecting does.
 */
import { type PaymentProvider, paymentProviderLabels } from '@torvi/contracts';
import { Button, type ButtonVariant, useIsTabletUp } from '@torvi/ui';
import { providerTexts } from '../connect/providerTexts.ts';
import { AccountHead } from './AccountHead.tsx';

interface OfferedProviderProps {
  provider: PaymentProvider;
  canEdit: boolean;
  variant: ButtonVariant;
  onConnect: () => void;
}

/** Presents a payment provider where the store has no account yet, with a button to connect one. */
export function OfferedProvider({ provider, canEdit, variant, onConnect }: OfferedProviderProps) {
  const isWide = useIsTabletUp();
  const { tagline, points } = providerTexts[provider];
  // False without `canEdit`, which React renders as nothing, so the row then only informs.
  // Otherwise the button sits in the head on wide screens, and at full width below the points on
  // narrow ones.
  const connect = canEdit && (
    <Button variant={variant} block={!isWide} onClick={onConnect}>
      Conectar {paymentProviderLabels[provider]}
    </Button>
  );
  return (
    <div className="grid grid-cols-1 gap-3 p-4 sm:gap-2 sm:p-5">
      <AccountHead provider={provider} account={null} line={tagline}>
        {isWide && connect}
      </AccountHead>
      <ul className="list-disc pl-4.5 text-ink-2 text-label sm:flex sm:flex-wrap sm:gap-x-8 sm:pl-18.5">
        {points.map((point) => (
          <li key={point}>{point}</li>
        ))}
      </ul>
      {!isWide && connect}
    </div>
  );
}
