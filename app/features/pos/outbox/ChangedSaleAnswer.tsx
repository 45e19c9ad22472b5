import { formatMoney } from '@torvi/contracts';
import { Button, toast } from '@torvi/ui';
import { useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { linesInOrder, withoutSold } from '../cart/lines.ts';
import { emptySale } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { tellUnnoted, unnotedCents } from '../checkout/unnotedMoney.ts';
import { MoneyQuestion } from '../feedback/MoneyQuestion.tsx';
import { removedLineLabel } from '../feedback/removeLineWithUndo.ts';
import { type OfflineSale, saveOutbox } from './useOutboxStore.ts';

/** For a waiting sale whose cart was booked with other contents: only the seller knows what it is. */
export function ChangedSaleAnswer({ sale }: { sale: OfflineSale }) {
  const [isOpen, setOpen] = useState(false);
  const rest = unbookedPart(sale);
  const added = rest?.lines.map(removedLineLabel).join(', ');

  async function answer(isOther: boolean) {
    setOpen(false);
    if (!isOther && added && useCartStore.getState().lines.length > 0) {
      toast.warning('Conclua antes a venda que está no carrinho.', {
        description: `Depois responda de novo, para vender também: ${added}.`,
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
    if (isOther || !isWaiting) return;
    if (sale.booked)
      tellUnnoted(unnotedCents(sale.input.payments, sale.booked), sale.booked.number);
    if (!rest || !added) return;
    useCartStore.setState(rest);
    toast.warning('Falta registrar o que foi acrescentado.', {
      description: `Está no carrinho: ${added}. Cobre, mesmo que já tenha sido pago.`,
      duration: 10_000,
    });
  }

  return (
    <>
      <Button variant="outline" size="sm" className="mt-2" onClick={() => setOpen(true)}>
        Responder
      </Button>
      <MoneyQuestion
        open={isOpen}
        onOpenChange={setOpen}
        title={sale.lastError}
        description={`A da fila é de ${formatMoney(sale.totalCents)}. ${effectOfSame(added)}`}
        no="Não, é a mesma"
        yes="Sim, é outra"
        onAnswer={answer}
      />
    </>
  );
}

function effectOfSame(added: string | undefined): string {
  if (added) return `Se é a mesma, volta para o carrinho o que falta registrar: ${added}.`;
  const isKnown = added !== undefined;
  return `Se é a mesma, ela sai da fila${isKnown ? '' : ': registre de novo o que foi acrescentado'}.`;
}

/** What of its cart is to be sold anew where the rest was booked before; nothing where nobody can tell. */
function unbookedPart({ cart, booked }: OfflineSale): OfflineSale['cart'] {
  if (!cart || !booked) return undefined;
  const sold = linesInOrder(cart.lines, booked.items);
  return { ...cart, lines: withoutSold({ ...emptySale, ...cart }, sold).lines };
}

/** The server asks no more about a sale that names no cart. */
function asOtherSale({ lastError, isChanged, booked, ...sale }: OfflineSale): OfflineSale[] {
  const { saleId, ...input } = sale.input;
  return [{ ...sale, input }];
}
