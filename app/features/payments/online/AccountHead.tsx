import { type PaymentGateway, type PaymentProvider, paymentProviderLabels } from '@torvi/contracts';
import { Badge } from '@torvi/ui';
import type { ReactNode } from 'react';
import { ProviderMark } from '../shared/ProviderMark.tsx';
import { accountStatus } from './accountTexts.ts';

interface AccountHeadProps {
  provider: PaymentProvider;
  account: PaymentGateway | null;
  /** Owner of the account. If there is no account, a short description of the provider. */
  line: string;
  /** Buttons to the right of the text. */
  children?: ReactNode;
}

export function AccountHead({ provider, account, line, children }: AccountHeadProps) {
  const { label, tone } = accountStatus(account);
  return (
    <div className="flex items-start gap-3.5 sm:items-center">
      <ProviderMark provider={provider} />
      <div className="min-w-0 grow">
        <h3 className="flex flex-wrap items-center gap-x-2 gap-y-0.5 font-semibold text-title">
          {paymentProviderLabels[provider]}
          <Badge tone={tone} dot>
            {label}
          </Badge>
        </h3>
        <p className="text-caption text-ink-3 wrap-anywhere">{line}</p>
      </div>
      {children}
    </div>
  );
}
