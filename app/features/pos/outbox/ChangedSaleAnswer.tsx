import { formatMoney } from '@torvi/contracts';
import { Button, toast } from '@torvi/ui';
import { useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { MoneyQuestion } from '../feedback/MoneyQuestion.tsx';
import { effectOfSame, isNeeded } from '../followUp/followUp.ts';
import { keepFollowUp } from '../followUp/useFollowUpStore.ts';
import { type OfflineSale, saveOutbox } from './useOutboxStore.ts';

interface ChangedSaleAnswerProps {
  sale: OfflineSale;
  /** What is left to do waits at the counter. */
  onLeft: () => void;
}

/** For a waiting sale whose cart was booked with other contents: only the seller knows what it is. */
export function ChangedSaleAnswer({ sale, onLeft }: ChangedSaleAnswerProps) {
  const [isOpen, setOpen] = useState(false);
  const { difference } = sale;
  const hasRest = difference !== undefined && difference.rest.lines.length > 0;

  async function answer(isOther: boolean) {
    setOpen(false);
    if (!isOther && hasRest && useCartStore.getState().lines.length > 0) {
      toast.warning('Conclua antes a venda que está no carrinho.', {
        description: 'Depois responda de novo: o que falta registrar vai para lá.',
      });
      return;
    }
    let isWaiting = false;
    try {
      await saveOutbox((sales) =>
        sales.flatMap((each) => {
          if (each.clientRequestId !== sale.clientRequestId) return [each];
          isWaiting = true;
          return isOther ? asOtherSale(each) : [];
        }),
      );
    } catch (fault) {
      toast.error(errorMessage(fault));
      return;
    }
    // Another tab may have answered before.
    if (isOther || !isWaiting || !difference) return;
    const { followUp, rest } = difference;
    if (isNeeded(followUp)) keepFollowUp(followUp);
    if (hasRest) {
      useCartStore.setState(rest);
      toast.warning('Conclua a venda que está no carrinho.', {
        description: 'Também se já foi paga: falta registrar.',
      });
    }
    if (hasRest || isNeeded(followUp)) onLeft();
  }

  return (
    <>
      <Button className="mt-2" onClick={() => setOpen(true)}>
        Responder
      </Button>
      <MoneyQuestion
        open={isOpen}
        onOpenChange={setOpen}
        title={sale.lastError}
        description={`A da fila é de ${formatMoney(sale.totalCents)}. ${
          difference
            ? effectOfSame(difference)
            : 'Se é a mesma, ela sai da fila: registre de novo o que foi acrescentado.'
        }`}
        no="Não, é a mesma"
        yes="Sim, é outra"
        onAnswer={answer}
      />
    </>
  );
}

/** The server asks no more about a sale that names no cart. */
function asOtherSale({ lastError, isChanged, difference, ...sale }: OfflineSale): OfflineSale[] {
  const { saleId, ...input } = sale.input;
  return [{ ...sale, input }];
}
