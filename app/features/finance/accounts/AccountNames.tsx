/*
 * Shows an account's heading with its badges, and the institution and type below it. The caller
 * supplies the name as children, so the same heading works with a link or with plain text.
 */
import { type FinanceAccount, joined } from '@torvi/contracts';
import { Badge } from '@torvi/ui';
import type { ReactNode } from 'react';

interface AccountNamesProps {
  account: FinanceAccount;
  /** Account name, as text or as a link. */
  children: ReactNode;
}

export function AccountNames({ account, children }: AccountNamesProps) {
  const { isDefault, isActive, institution, typeLabel } = account;
  return (
    <div className="min-w-0 grow">
      <h2 className="flex flex-wrap items-center gap-x-2 gap-y-0.5 font-semibold wrap-anywhere">
        {children}
        {isDefault && <Badge tone="primary">Padrão</Badge>}
        {!isActive && <Badge>Arquivada</Badge>}
      </h2>
      <p className="text-caption text-ink-3">{joined(' · ', [institution, typeLabel])}</p>
    </div>
  );
}
