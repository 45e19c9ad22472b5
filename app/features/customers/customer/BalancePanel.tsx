import type { Customer } from '@torvi/contracts';
import { Button, cx } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import type { AccountActions } from '../account/AccountTab.tsx';

interface BalancePanelProps {
  customer: Customer;
  /** Undefined: no buttons, because the member lacks the permission or the page has them elsewhere. */
  actions: AccountActions | undefined;
}

/** Shows the customer's debt or credit, with buttons to receive a payment and to send the statement. */
export function BalancePanel({ customer, actions }: BalancePanelProps) {
  const money = useMoney();
  const { balanceCents, allowCredit, creditLimitCents } = customer;
  const isOwing = balanceCents < 0;
  return (
    <section
      data-theme="dark"
      aria-label="Fiado"
      className="bg-dark p-5 pt-4 text-ink max-lg:rounded-b-3xl max-lg:pl-13 sm:max-lg:pl-15 lg:rounded-3xl"
    >
      <p className="text-label text-ink-2">
        {isOwing ? 'Fiado em aberto' : balanceCents > 0 ? 'Crédito na loja' : 'Fiado'}
      </p>
      <p
        className={cx(
          'font-figures text-figure-xl font-semibold tabular-nums wrap-anywhere',
          isOwing && 'text-danger',
          balanceCents > 0 && 'text-success',
        )}
      >
        {balanceCents === 0
          ? 'Sem pendências'
          : `${isOwing ? 'Deve ' : ''}${money(Math.abs(balanceCents))}`}
      </p>
      {allowCredit && creditLimitCents !== null && (
        <p className="text-label text-ink-2">Limite de fiado: {money(creditLimitCents)}</p>
      )}
      {actions && balanceCents !== 0 && (
        <div className="mt-3.5 flex gap-2">
          {isOwing && (
            <Button variant="accent" className="grow" onClick={() => actions.open('payment')}>
              Receber
            </Button>
          )}
          <Button
            variant="on-dark"
            className="grow"
            loading={actions.isSending}
            onClick={actions.sendStatement}
          >
            Enviar extrato
          </Button>
        </div>
      )}
    </section>
  );
}
