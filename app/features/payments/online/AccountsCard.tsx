/*
 * Renders one row for each entry of `paymentProviders`, in that order: a connected account if the
 * loaded gateways contain the provider, otherwise an offer to connect one. `AccountsCard` turns
 * the session into `canEdit`, and `Accounts` reads the gateways and picks the row. Nothing is
 * saved here: connecting and disconnecting are reported to the parent through the callbacks, and
 * `run` is only handed on to the connected rows.
 */
import { type PaymentGateway, type PaymentProvider, paymentProviders } from '@torvi/contracts';
import { Card, Notice, SectionTitle, Skeleton } from '@torvi/ui';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import type { Confirmed } from '#core/session/useReauth.tsx';
import { useGateways } from '../api/gateways.ts';
import { ConnectedAccount } from './ConnectedAccount.tsx';
import { OfferedProvider } from './OfferedProvider.tsx';

interface AccountsCardProps {
  run: Confirmed;
  onConnect: (provider: PaymentProvider) => void;
  onDisconnected: (account: PaymentGateway) => void;
}

/** Lists all payment providers, each with the store's account or a button to connect one. */
export function AccountsCard(props: AccountsCardProps) {
  // An impersonated session counts as support access: `canEdit` becomes false for every row, and
  // the notice below says why.
  const isSupport = Boolean(useMe().impersonation);
  return (
    <section className="grid grid-cols-1 gap-3 pt-2">
      <SectionTitle>Suas contas</SectionTitle>
      <Accounts {...props} canEdit={!isSupport} />
      {isSupport && (
        <Notice tone="warning">
          No acesso de suporte não dá para conectar, trocar credenciais nem desconectar contas.
        </Notice>
      )}
    </section>
  );
}

function Accounts({
  run,
  canEdit,
  onConnect,
  onDisconnected,
}: AccountsCardProps & { canEdit: boolean }) {
  return (
    <ReadRecord
      read={useGateways()}
      title="Não foi possível carregar as contas"
      skeleton={<AccountsOutline />}
    >
      {({ gateways: accounts }) => (
        <Card className="divide-y divide-line">
          {paymentProviders.map((provider, at) => {
            // Relies on at most one account per provider: `find` takes the first match, so a
            // second one would not appear.
            const account = accounts.find((each) => each.provider === provider);
            const connect = () => onConnect(provider);
            if (!account) {
              return (
                <OfferedProvider
                  key={provider}
                  provider={provider}
                  canEdit={canEdit}
                  // While the store has no account at all, the first provider's button is highlighted as the next step.
                  variant={accounts.length === 0 && at === 0 ? 'primary' : 'soft'}
                  onConnect={connect}
                />
              );
            }
            // The key is the account's id, so an account that is replaced by one with another id
            // gets a fresh row without the old row's local state.
            return (
              <ConnectedAccount
                key={account.id}
                account={account}
                canEdit={canEdit}
                run={run}
                onConnect={connect}
                onDisconnected={() => onDisconnected(account)}
              />
            );
          })}
        </Card>
      )}
    </ReadRecord>
  );
}

/**
 * Uses the padding and dividers of the real rows, one per provider, so that the card keeps roughly
 * its shape when the accounts arrive.
 */
const AccountsOutline = () => (
  <Card role="status" aria-label="Carregando as contas" className="divide-y divide-line">
    {paymentProviders.map((provider) => (
      <div key={provider} className="flex gap-3.5 p-4 sm:p-5">
        <Skeleton className="size-11 shrink-0 rounded-xl" />
        <div className="grid grow content-start gap-2.5 pt-1">
          <Skeleton className="h-4 w-40" />
          <Skeleton className="h-3 w-3/5" />
          <Skeleton className="mt-3 h-11 rounded-lg" />
        </div>
      </div>
    ))}
  </Card>
);
