import { creditMethod, formatMoney, withNonBreakingSpaces } from '@torvi/contracts';
import { Button, Card, cx, PriceTag, scrollBehavior, useIsDesktop } from '@torvi/ui';
import type { RefObject } from 'react';
import { flushSync } from 'react-dom';
import { CashFields } from './CashFields.tsx';
import { CashKeypad } from './CashKeypad.tsx';
import { InstallmentChoice } from './InstallmentChoice.tsx';
import { PixAtCounter } from './PixAtCounter.tsx';
import { addButtonId } from './paymentButtons.ts';
import { SplitField } from './SplitField.tsx';
import { StoreCreditNote } from './StoreCreditNote.tsx';
import type { Payment } from './usePayment.ts';

interface MethodCardProps {
  payment: Payment;
  /** Field for the amount paid with this method, when the payment is split. */
  splitField: RefObject<HTMLInputElement | null>;
  onPickCustomer: () => void;
}

/** Shows the details to fill in for the chosen payment method. */
export function MethodCard({ payment, splitField, onPickCustomer }: MethodCardProps) {
  const { method, draft, amounts, change, canAdd, isAddable, add } = payment;
  const refusal = payment.methodRefusal;
  const isDesktop = useIsDesktop();
  if (!method || amounts.remainingCents === 0) return null;

  const amount = withNonBreakingSpaces(formatMoney(amounts.amountCents));
  const isSplit = draft.isSplit || draft.payments.length > 0;
  function split() {
    // Renders the field immediately, so that it can get the focus. Without the focus, the next digit typed would choose
    // another payment method.
    flushSync(() => change({ isSplit: true }));
    splitField.current?.focus();
  }

  return (
    <Card
      key={method.id}
      ref={showFoot}
      // Fields with `inputMode` "none" open no on-screen keyboard, so the card's own keypad must be in view.
      onFocus={({ target, currentTarget }) =>
        target.inputMode === 'none' && showFoot(currentTarget)
      }
      className="group grid grid-cols-1 gap-2 p-3 pt-2 lg:gap-4 lg:p-5"
    >
      <div
        className={cx(
          'flex min-h-9 items-center justify-between gap-x-3 gap-y-2 lg:items-start',
          isSplit && 'max-lg:flex-wrap',
        )}
      >
        <h3 className="flex min-w-0 flex-wrap items-baseline gap-x-2 font-semibold lg:block">
          <span className="lg:block lg:text-caption lg:font-normal lg:text-ink-3">
            {method.label}
          </span>
          <PriceTag cents={amounts.amountCents} className="lg:text-figure-stat" />
        </h3>
        {isSplit ? (
          <SplitField payment={payment} fieldRef={splitField} />
        ) : (
          <Button
            variant={isDesktop ? 'outline' : 'ghost'}
            size="sm"
            onClick={split}
            className="max-lg:-mr-3.25"
          >
            Dividir
          </Button>
        )}
      </div>
      {method.type === 'cash' && <CashFields payment={payment} />}
      {method.type === 'pix' && <PixAtCounter amountCents={amounts.amountCents} />}
      {/* With a split payment, the field for the amount says why fiado is refused. */}
      {method.type === 'store_credit' && method !== creditMethod && !(isSplit && refusal) && (
        <StoreCreditNote
          customer={payment.customer}
          refusal={refusal}
          onPickCustomer={onPickCustomer}
        />
      )}
      {method.type === 'credit_card' && method.maxInstallments > 1 && (
        <InstallmentChoice
          max={method.maxInstallments}
          amountCents={amounts.amountCents}
          value={draft.installments}
          onChange={(installments) => change({ installments })}
        />
      )}
      {(method.type === 'debit_card' ||
        (method.type === 'credit_card' && method.maxInstallments <= 1)) && (
        <p className="text-ink-2">Passe o cartão na maquininha e conclua quando aprovar.</p>
      )}
      {/* In a normal sale, the main button uses the store credit, so this button isn't needed. */}
      {canAdd && (method !== creditMethod || payment.mode === 'pedido') && (
        <Button
          // The new `key` for each amount makes React call `ref` again, which scrolls the button into view. Otherwise,
          // the button could stay hidden below a Pix code.
          key={amounts.amountCents}
          ref={showOnceTyped}
          id={addButtonId}
          variant="soft"
          size="lg"
          block
          disabled={!isAddable}
          onClick={add}
          className="h-auto min-h-12 py-2 whitespace-normal focus:outline-2 focus:outline-offset-2 focus:outline-primary"
        >
          {method === creditMethod
            ? `Usar ${amount} do crédito`
            : `Adicionar ${amount} em ${method.label}`}
        </Button>
      )}
      {method.type === 'cash' && !isDesktop && (
        <CashKeypad
          value={draft.isKeypadFresh ? 0 : draft.receivedCents}
          onChange={(receivedCents) => change({ receivedCents, isKeypadFresh: false })}
        />
      )}
    </Card>
  );
}

/**
 * Scrolls to the end of the card, which often opens below the visible area. The delay lets the user see the chosen tile
 * first.
 */
const showFoot = (card: HTMLElement | null) => showAfter(60, card?.lastElementChild);

/** Scrolls to the button after a pause in typing, because browsers scroll back to the field with each digit. */
const showOnceTyped = (button: HTMLElement | null) => showAfter(1_500, button);

function showAfter(pauseMs: number, element: Element | null | undefined) {
  const behavior = scrollBehavior();
  const pause = setTimeout(() => element?.scrollIntoView({ behavior, block: 'nearest' }), pauseMs);
  return () => clearTimeout(pause);
}
