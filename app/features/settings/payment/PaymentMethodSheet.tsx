import { type FinanceAccount, type PaymentMethod, paymentMethodLabels } from '@torvi/contracts';
import { Button, FormSheet, remountOnOpen, Sheet } from '@torvi/ui';
import { useForm } from '#core/form/useForm.ts';
import { MethodFields } from './MethodFields.tsx';
import { finishedMethod } from './methods.ts';

interface PaymentMethodSheetProps {
  open: boolean;
  /** Payment method to edit. The id of a new one is empty. */
  method: PaymentMethod;
  canEdit: boolean;
  /** Accounts that can receive the money. Null: not loaded yet, or the user may not see them. */
  accounts: FinanceAccount[] | null;
  onClose: () => void;
  /** Called with the edited payment method. It is stored only when the whole page is saved. */
  onApply: (method: PaymentMethod) => void;
  /** Absent: the payment method can't be removed. */
  onRemove?: (() => void) | undefined;
}

export const PaymentMethodSheet = remountOnOpen((props: PaymentMethodSheetProps) => {
  const { open, method, canEdit, accounts, onClose, onApply, onRemove } = props;
  const form = useForm(() => method);
  const { label, type } = form.values;
  const isNew = method.id === '';
  const sheet = {
    open,
    onOpenChange: onClose,
    title: isNew ? 'Nova forma de pagamento' : label || 'Forma de pagamento',
    description: isNew ? 'Ex.: uma maquininha com taxa diferente.' : paymentMethodLabels[type],
  };
  const fields = <MethodFields form={form} accounts={accounts} />;

  if (!canEdit) {
    const close = (
      <Button variant="outline" size="lg" block onClick={onClose}>
        Fechar
      </Button>
    );
    return (
      <Sheet {...sheet} footer={close}>
        <fieldset disabled className="grid min-w-0 grid-cols-1 gap-4">
          {fields}
        </fieldset>
      </Sheet>
    );
  }
  return (
    <FormSheet
      {...sheet}
      submitLabel={isNew ? 'Adicionar' : 'Aplicar'}
      canSubmit={label.trim() !== ''}
      onSubmit={form.submit((typed) => onApply(finishedMethod(typed)))}
      otherAction={
        <div className="flex gap-2 *:grow">
          {onRemove && (
            <Button variant="danger-ghost" size="lg" onClick={onRemove}>
              Remover
            </Button>
          )}
          <Button variant="outline" size="lg" onClick={onClose}>
            Cancelar
          </Button>
        </div>
      }
    >
      {fields}
    </FormSheet>
  );
});
