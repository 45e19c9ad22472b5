/*
 * Shows one select per connected account and reports each choice as a change to the
 * `providerAccounts` map, which is keyed by provider. The outer component decides whether anything
 * shows, and the inner one reads the finance accounts and copes with a saved id that isn't among
 * them.
 */
import type { OnlinePaymentSettings, PaymentGateway } from '@torvi/contracts';
import { Select } from '@torvi/ui';
import { usePermission } from '#core/session/usePermission.ts';
import { useFinanceAccounts } from '#features/finance/api/accounts.ts';
import { ProviderMark } from '../shared/ProviderMark.tsx';
import { accountName } from './accountTexts.ts';

interface PayoutAccountsProps {
  online: Pick<OnlinePaymentSettings, 'providerAccounts'>;
  /**
   * Must carry the whole map: the page merges only the top-level keys, so a map with just the
   * changed provider would drop the choices of the others.
   */
  onChange: (changes: Pick<OnlinePaymentSettings, 'providerAccounts'>) => void;
  accounts: readonly PaymentGateway[];
}

/** Selects the finance account in which the payments of each provider are booked. */
export function PayoutAccounts({ online, onChange, accounts }: PayoutAccountsProps) {
  const canSee = usePermission('finance.view');
  // Without the permission no `PayoutAccount` is mounted, so the finance accounts aren't read from
  // here either.
  if (!canSee || accounts.length === 0) return null;
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-3">
      <div className="min-w-0 grow basis-60">
        <h3 className="font-medium">Conta onde o dinheiro cai</h3>
        <p className="text-caption text-ink-3">
          Os pagamentos pelo site entram nesta conta de Finanças.
        </p>
      </div>
      <div className="grid gap-3 max-sm:w-full">
        {accounts.map((account) => (
          <PayoutAccount
            key={account.provider}
            account={account}
            value={online.providerAccounts[account.provider]}
            onChange={(id) =>
              onChange({ providerAccounts: { ...online.providerAccounts, [account.provider]: id } })
            }
          />
        ))}
      </div>
    </div>
  );
}

interface PayoutAccountProps {
  account: PaymentGateway;
  value: string | null;
  onChange: (id: string | null) => void;
}

function PayoutAccount({ account, value, onChange }: PayoutAccountProps) {
  const known = useFinanceAccounts();
  // Null is covered by "Sem conta definida". Any other id missing from the list gets an extra
  // option, since the select would otherwise show a different choice than the saved one. That
  // option reads "Carregando..." while `known` is null, and "Conta arquivada" once the list is
  // there without the id.
  const isOffered = value === null || known?.some(({ id }) => id === value);
  return (
    <div className="flex items-center gap-2">
      <ProviderMark provider={account.provider} size={32} />
      <Select
        aria-label={accountName(account)}
        className="grow sm:w-60"
        disabled={known === null}
        value={value ?? ''}
        onChange={({ target }) => onChange(target.value || null)}
      >
        <option value="">Sem conta definida</option>
        {known?.map(({ id, name }) => (
          <option key={id} value={id}>
            {name}
          </option>
        ))}
        {!isOffered && (
          <option value={value ?? ''}>{known ? 'Conta arquivada' : 'Carregando...'}</option>
        )}
      </Select>
    </div>
  );
}
