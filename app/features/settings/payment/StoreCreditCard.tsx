/*
 * Shows the switch that turns the `store_credit` payment method on or off, with a link to the
 * customers. The state lives in the `MethodList` of the surrounding form: the card reads the
 * method from it and sends changes back through `enable` or `set`.
 */
import { defaultPaymentMethods } from '@torvi/contracts';
import { buttonClasses, Notice, SwitchRow } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Notebook from '~icons/ph/notebook-fill';
import Users from '~icons/ph/users';
import type { MethodList } from './methodList.ts';

/**
 * Template for lists that have no such method yet. It supplies the id and the other fields when
 * the switch adds one.
 */
const usual = defaultPaymentMethods.find(({ type }) => type === 'store_credit');

export function StoreCreditCard({ list }: { list: MethodList }) {
  const method = list.methods.find(({ type }) => type === 'store_credit');

  function change(enabled: boolean) {
    // `enable` refuses to switch off the last enabled method and shows an error. The form then
    // stays as it was, so the switch, which reads `method.enabled`, stays on.
    if (method) list.enable(method, enabled);
    else if (usual) list.set([...list.methods, { ...usual, enabled }]);
  }

  return (
    <SettingsCard
      id="fiado"
      icon={<Notebook />}
      title="Fiado"
      description="Venda para o cliente pagar depois e acompanhe quanto cada um deve, sem caderneta."
      flush
    >
      <SwitchRow
        title="Aceitar fiado nas vendas"
        description="Aparece como forma de pagamento no PDV. O saldo fica na ficha do cliente."
        checked={method?.enabled ?? false}
        onCheckedChange={change}
      />
      <div className="grid grid-cols-1 justify-items-start gap-3.5 px-4 py-4 sm:px-5">
        <Notice>
          O cliente precisa estar cadastrado para comprar fiado. Você pode definir um limite de
          crédito na ficha de cada cliente e mandar o extrato pelo WhatsApp.
        </Notice>
        <Link to={paths.customers} className={buttonClasses({ variant: 'soft', size: 'sm' })}>
          <Users aria-hidden="true" />
          Ver clientes e saldos
        </Link>
      </div>
    </SettingsCard>
  );
}
