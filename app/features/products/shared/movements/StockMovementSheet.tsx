import { Button, Sheet, toast } from '@torvi/ui';
import { useEffect, useRef, useState } from 'react';
import { isRefusal } from '#core/api/errors.ts';
import { useMoveStock } from '../../api/stock.ts';
import { formatStockQty } from '../quantities.ts';
import { MovementFields } from './MovementFields.tsx';
import { type ManualMovementKind, manualMovementKinds } from './manualMovements.ts';
import {
  balanceAfter,
  balanceBefore,
  type DraftMovement,
  hasQuantity,
  isLoss,
  movementPayload,
  newMovement,
  type StockMovementTarget,
} from './typedMovement.ts';

interface StockMovementSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Keep it while the sheet closes. Balances that change meanwhile are shown. */
  target: StockMovementTarget | null;
  initialType?: ManualMovementKind | undefined;
  /** For a product that is not saved yet: takes the movement, and nothing is sent. */
  onDraftSubmit?: ((movement: DraftMovement) => void) | undefined;
}

const noTarget: StockMovementTarget = { name: '', stock: 0 };

/** Registers an entry, an exit or a new balance, and shows beforehand what it leads to. */
export function StockMovementSheet({
  open,
  onOpenChange,
  target: given,
  initialType = 'entry',
  onDraftSubmit,
}: StockMovementSheetProps) {
  const target = given ?? noTarget;
  const { productId, variants = [], unit } = target;
  const [form, setForm] = useState(() => newForm(target, initialType));
  const move = useMoveStock();

  // Every opening starts afresh. New balances of the same thing leave alone what was typed.
  const subject = open ? [productId, target.variantKey, initialType].join() : null;
  const [openedFor, setOpenedFor] = useState<string | null>(null);
  if (subject !== openedFor) {
    setOpenedFor(subject);
    if (open) setForm(newForm(target, initialType));
  }

  // A late answer must not close the sheet of the next movement.
  const openings = useRef(0);
  useEffect(() => {
    if (open) openings.current += 1;
  }, [open]);

  const { movement } = form;
  const { title, action, icon: Icon } = manualMovementKinds[movement.type];
  const variant = variants.find(({ key }) => key === movement.variantKey);

  function submit() {
    setForm({ ...form, tries: form.tries + 1, isUnanswered: false });
    const balance = balanceBefore(movement, target);
    if (balance === null || !hasQuantity(movement)) return;

    if (onDraftSubmit) {
      const { type, variantKey, quantity } = movement;
      onDraftSubmit({ type, variantKey, quantity });
      onOpenChange(false);
    } else if (productId) {
      register(productId, balanceAfter(balance, movement));
    }
  }

  function register(id: string, expected: number) {
    const opening = openings.current;
    const isStillOpen = () => openings.current === opening;
    const done = isLoss(movement) ? 'Perda registrada' : manualMovementKinds[movement.type].done;
    move.mutate(
      { productId: id, ...movementPayload(movement, target) },
      {
        onSuccess: ({ balance }) => {
          toast.success(`${done} · saldo atual ${formatStockQty(balance, unit)}`, {
            // A sale meanwhile, or a request that the browser has sent twice over a broken connection.
            description:
              balance === expected
                ? undefined
                : `Seriam ${formatStockQty(expected, unit)}. Veja no histórico o que mais mudou.`,
          });
          if (isStillOpen()) onOpenChange(false);
        },
        onError: (error) => {
          if (isStillOpen() && !isRefusal(error)) {
            setForm((current) => ({ ...current, isUnanswered: true }));
          }
        },
      },
    );
  }

  return (
    <Sheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title={title}
      description={[target.name, variant?.name].filter(Boolean).join(' · ')}
      footer={
        <Button size="lg" block leftIcon={<Icon />} loading={move.isPending} onClick={submit}>
          {onDraftSubmit ? 'Aplicar' : action}
        </Button>
      }
    >
      <MovementFields
        {...form}
        target={target}
        isDraft={onDraftSubmit !== undefined}
        isSending={move.isPending}
        onChange={(changed) => setForm({ ...form, movement: changed })}
      />
    </Sheet>
  );
}

function newForm(target: StockMovementTarget, type: ManualMovementKind) {
  return {
    movement: newMovement(target, type),
    /** What is missing is told once someone has tried to go on. */
    tries: 0,
    /** The server may have registered the movement without our hearing of it. */
    isUnanswered: false,
  };
}
