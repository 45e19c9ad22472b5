import { type FinanceAccount, type PaymentMethod, paymentMethodLabels } from '@torvi/contracts';
import { Button, FormSheet, remountOnOpen, Sheet } from '@torvi/ui';
import { useForm } from '#core/form/useForm.ts';
import { MethodFields } from './MethodFields.tsx';
import { finishedMethod } from './methods.ts';

interface PaymentMethodSheetProps {
  open: boolean;
  /** A new one has no id yet. */
  method: PaymentMethod;
  canEdit: boolean;
  /** Null when the user may not see them. */
  accounts: FinanceAccount[] | null;
  onClose: () => void;
  /** Receives the finished method. It is saved with the page. */
  onApply: (method: PaymentMethod) => void;
  /** Absent for methods that stay. */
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
