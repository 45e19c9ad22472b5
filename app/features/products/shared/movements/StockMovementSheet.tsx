import { joined } from '@torvi/contracts';
import { FormSheet, remountOnOpen, toast } from '@torvi/ui';
import { useSeenValues } from '#core/api/useSeenValues.ts';
import { useForm } from '#core/form/useForm.ts';
import { formatStockQty } from '#core/quantity/quantities.ts';
import { type StockMove, useMoveStock } from '../../api/stock.ts';
import { MovementFields } from './MovementFields.tsx';
import { type ManualMovementKind, manualMovementKinds } from './manualMovements.ts';
import {
  balanceAfter,
  balanceBefore,
  type DraftMovement,
  movementFaults,
  movementPayload,
  newMovement,
  type StockMovementTarget,
  shownMovement,
  type TypedMovement,
} from './typedMovement.ts';

interface StockMovementSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Product whose stock is moved. Must not become null before the sheet has closed. */
  target: StockMovementTarget | null;
  initialType?: ManualMovementKind | undefined;
  /** Called with the movement of a product that isn't saved yet. Nothing is sent to the server. */
  onDraftSubmit?: ((movement: DraftMovement) => void) | undefined;
}

const noTarget: StockMovementTarget = { name: '', stock: 0 };

export const StockMovementSheet = remountOnOpen(
  ({
    open,
    onOpenChange,
    target: given,
    initialType = 'entry',
    onDraftSubmit,
  }: StockMovementSheetProps) => {
    const target = given ?? noTarget;
    const { productId, variants = [], unit } = target;
    const move = useMoveStock(tellBalance);

    function tellBalance(balance: number, { type, expected }: StockMove) {
      const done = type === 'loss' ? 'Perda registrada' : manualMovementKinds[type].done;
      toast.success(`${done} · saldo atual ${formatStockQty(balance, unit)}`, {
        // The stock can differ from the expected one if there was a sale meanwhile, or if the browser sent the request
        // twice.
        description:
          balance === expected
            ? undefined
            : `O esperado era ${formatStockQty(expected, unit)}. Veja no histórico o que mais mudou.`,
      });
    }

    const form = useForm(
      () => newMovement(target, initialType),
      (typed) => movementFaults(shownMovement(typed, target), target),
    );
    const movement = shownMovement(form.values, target);
    const seenBalance = useSeenValues(balanceBefore(movement, target) ?? 0, form.values.quantity);
    const { title, action, icon: Icon } = manualMovementKinds[movement.type];
    const variant = variants.find(({ key }) => key === movement.variantKey);

    function send(typed: TypedMovement) {
      const sent = shownMovement(typed, target);
      if (onDraftSubmit) {
        const { type, variantKey, quantity } = sent;
        onDraftSubmit({ type, variantKey, quantity });
        onOpenChange(false);
      } else if (productId) {
        const expected = balanceAfter(balanceBefore(sent, target) ?? 0, sent);
        move.mutate(
          { productId, seenBalance, expected, ...movementPayload(sent, target) },
          {
            onSuccess: () => onOpenChange(false),
            onError: (failure) => form.refuse(failure),
          },
        );
      }
    }

    return (
      <FormSheet
        size="sm"
        open={open}
        onOpenChange={onOpenChange}
        title={title}
        description={joined(' · ', [target.name, variant?.name])}
        submitLabel={onDraftSubmit ? 'Aplicar' : action}
        submitIcon={<Icon />}
        isSending={move.isPending}
        onSubmit={form.submit(send)}
      >
        <MovementFields
          typed={form.values}
          errors={form.errors}
          target={target}
          isDraft={onDraftSubmit !== undefined}
          onChange={form.set}
        />
      </FormSheet>
    );
  },
);
