/*
 * Draws the row of one connected account, with its sections chosen by the account's state. A
 * simulated account gets a notice with a button to connect a real one, while a real Mercado Pago
 * account gets the webhook section. `canEdit` removes the actions and the simulator notice here
 * and is passed on to the sections that have controls of their own.
 */
import { formatRelativeTime, joined, type PaymentGateway } from '@torvi/contracts';
import { Button, Notice, useIsTabletUp } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useNow } from '#core/browser/useNow.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useIsGatewayBusy } from '../api/gateways.ts';
import { AccountActions, type AccountActionsProps } from './AccountActions.tsx';
import { AccountHead } from './AccountHead.tsx';
import { AccountTerms } from './AccountTerms.tsx';
import { PaymentNotices } from './PaymentNotices.tsx';

/**
 * The whole props object is spread into `AccountActions`, so its props are inherited here, among
 * them `account` and `run`.
 */
interface ConnectedAccountProps extends AccountActionsProps {
  canEdit: boolean;
  onConnect: () => void;
}

export function ConnectedAccount(props: ConnectedAccountProps) {
  const { account, canEdit, run, onConnect } = props;
  const { provider, simulated, lastError } = account;
  const isWide = useIsTabletUp();
  const isBusy = useIsGatewayBusy(account.id);
  // Rendered in one of two places: in the head on wide screens, below all sections on narrow ones.
  // Crossing that width mounts the actions anew, so local state inside them is lost.
  const actions = canEdit && <AccountActions {...props} />;

  return (
    <div className="grid grid-cols-1 gap-4 p-4 sm:p-5">
      <AccountHead provider={provider} account={account} line={ownerOf(account)}>
        {isWide && actions}
      </AccountHead>
      {lastError && (
        <Notice tone="danger" title="A última conferência falhou">
          {lastError}
        </Notice>
      )}
      <Facts account={account} />
      {simulated && canEdit && (
        <Notice
          tone="info"
          title="Nenhum dinheiro real passa por aqui"
          action={
            <Button variant="outline" size="sm" disabled={isBusy} onClick={onConnect}>
              Conectar conta real
            </Button>
          }
        >
          Para receber de verdade, conecte a conta do Mercado Pago da loja. Ela ocupa o lugar do
          simulador.
        </Notice>
      )}
      <AccountTerms account={account} canEdit={canEdit} />
      {provider === 'mercadopago' && !simulated && (
        <PaymentNotices account={account} canEdit={canEdit} run={run} />
      )}
      {!isWide && actions}
    </div>
  );
}

function ownerOf({ simulated, accountName, accountEmail }: PaymentGateway): string {
  // Checked first, so a simulated account shows this text even if it carries a name or an email.
  if (simulated) return 'Simulador de pagamentos, só no ambiente de testes.';
  // The fallback covers an account with neither a name nor an email to show.
  return joined(' · ', [accountName, accountEmail]) || 'Conta conectada';
}

function Facts({ account }: { account: PaymentGateway }) {
  const { environment, credentialHint, lastCheckedAt } = account;
  // The time of the last check is told in the company's time zone, not in that of the browser.
  const { timezone } = useMe().company;
  const now = useNow();
  return (
    <dl className="grid gap-1 text-label sm:flex sm:flex-wrap sm:gap-x-10 sm:pl-14.5">
      <Fact label="Ambiente">{environment === 'production' ? 'Produção' : 'Teste'}</Fact>
      <Fact label="Credencial">
        <span className="font-mono">{credentialHint}</span>
      </Fact>
      <Fact label="Última conferência">
        {lastCheckedAt ? formatRelativeTime(lastCheckedAt, now, timezone) : 'Ainda não'}
      </Fact>
    </dl>
  );
}

/**
 * Long values may break at any character, so that they don't widen the row on a phone.
 */
const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="flex items-baseline gap-2 max-sm:justify-between">
    <dt className="text-ink-3">{label}</dt>
    <dd className="wrap-anywhere">{children}</dd>
  </div>
);
