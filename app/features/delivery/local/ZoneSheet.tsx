import { type DeliveryZone, deliveryLimits } from '@torvi/contracts';
import { FormSheet, InputField, MoneyField, remountOnOpen } from '@torvi/ui';
import { useState } from 'react';
import { newLocalSlug } from '#core/settings/newLocalSlug.ts';

interface ZoneSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Undefined: a new zone is added. */
  zone: DeliveryZone | undefined;
  onApply: (zone: DeliveryZone) => void;
}

export const ZoneSheet = remountOnOpen(({ zone, onApply, onOpenChange, open }: ZoneSheetProps) => {
  const [name, setName] = useState(zone?.name ?? '');
  const [feeCents, setFeeCents] = useState(zone?.feeCents ?? 0);
  const typed = name.trim();

  function apply() {
    if (!typed) return;
    onApply({ id: zone?.id ?? newLocalSlug(typed, 'zona'), name: typed, feeCents });
    onOpenChange(false);
  }

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title={zone ? 'Editar bairro ou região' : 'Novo bairro ou região'}
      onSubmit={apply}
      submitLabel={zone ? 'Aplicar' : 'Adicionar'}
      canSubmit={typed !== ''}
      cancelLabel="Cancelar"
    >
      <InputField
        label="Nome"
        required
        hint="Ex.: Centro, Zona Sul, Setor Bueno / Marista."
        autoFocus
        maxLength={deliveryLimits.nameLength}
        value={name}
        onChange={({ target }) => setName(target.value)}
      />
      <MoneyField
        label="Taxa de entrega"
        hint="Deixe R$ 0,00 para entrega grátis nesta região."
        value={feeCents}
        onChange={setFeeCents}
      />
    </FormSheet>
  );
});
