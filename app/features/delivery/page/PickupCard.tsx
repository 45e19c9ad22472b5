import { formatStoreAddress, maxRemarkLength } from '@torvi/contracts';
import { Button, TextareaField } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Storefront from '~icons/ph/storefront-fill';
import type { DeliverySectionProps } from '../shared/DeliverySectionProps.ts';

export function PickupCard({ values, onChange }: DeliverySectionProps<'pickup'>) {
  const address = formatStoreAddress(useMe().company);
  return (
    <SettingsCard
      id="retirada"
      icon={<Storefront />}
      title="Retirada na loja"
      description="Sem custo para o cliente."
      power={{
        title: 'Cliente pode retirar',
        description: 'O cliente busca o pedido no endereço abaixo.',
        checked: values.enabled,
        onCheckedChange: (enabled) => onChange({ enabled }),
      }}
    >
      <div className="grid gap-4 @min-[34rem]:grid-cols-2">
        <TextareaField
          label="Endereço de retirada"
          hint={
            address &&
            address !== values.address && (
              <Button variant="link" onClick={() => onChange({ address })}>
                Usar o endereço da loja
              </Button>
            )
          }
          rows={2}
          maxLength={maxRemarkLength}
          placeholder="Rua, número, bairro, cidade"
          value={values.address}
          onChange={({ target }) => onChange({ address: target.value })}
        />
        <TextareaField
          label="Instruções"
          hint="Ex.: horário de retirada, ponto de referência."
          rows={2}
          maxLength={maxRemarkLength}
          placeholder="Retire de segunda a sábado, das 9h às 18h."
          value={values.instructions}
          onChange={({ target }) => onChange({ instructions: target.value })}
        />
      </div>
    </SettingsCard>
  );
}
