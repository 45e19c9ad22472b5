/*
 * Turns the catalogue's order settings into form values, lets the user edit them and saves them
 * through one mutation. `orderRulesOf` builds the values, and the save receives both the edited
 * and the last saved ones. A successful save closes the sheet, while a failure goes back into the
 * form through `form.refuse`. The payment checkboxes hold no state of their own and report each
 * new list to the form. The delivery line at the end is display only, and takes no part in saving.
 */
import { useMutation } from '@tanstack/react-query';
import { type CatalogSettings, catalogLengths, paymentMethodLabels } from '@torvi/contracts';
import { Checkbox, Fault, FormSheet, MoneyInput, SwitchRow, toast } from '@torvi/ui';
import { useEffect, useId } from 'react';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { CountedField } from '#core/form/CountedField.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import Truck from '~icons/ph/truck';
import { useSaveCatalogPart } from '../shared/useSaveCatalogPart.ts';
import {
  catalogPaymentMethods,
  deliverySummary,
  type OrderRules,
  orderRulesOf,
  requestOf,
  withMethod,
} from './orderRules.ts';

interface CatalogOrdersSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  catalog: CatalogSettings;
}

/** Edits whether customers can order in the catalogue, and on which conditions. */
export function CatalogOrdersSheet({ open, onOpenChange, catalog }: CatalogOrdersSheetProps) {
  // `orderRulesOf` drops payment methods that aren't offered online and turns a null message into
  // '', so the text field has a string to edit. The effect below has no dependency list, so it
  // runs after every render and hands `form.follow` a newly built object, even if no setting
  // changed.
  const form = useForm(() => orderRulesOf(catalog));
  // Another device may change these settings while the sheet is open.
  useEffect(() => form.follow(orderRulesOf(catalog)));
  const { allowOrders, acceptedPaymentMethods } = form.values;
  // An empty list matters only while orders are on. With orders off, the rules can be saved
  // without a payment method.
  const lacksMethod = allowOrders && acceptedPaymentMethods.length === 0;
  // `requestOf` is the way back from form values to a patch. It trims the message and sends null
  // for a blank one, so '  ' becomes null. A message that isn't among the given values is left
  // out, and so isn't cleared.
  const savePart = useSaveCatalogPart(orderRulesOf, requestOf);
  const save = useMutation({
    // The saved values are requested when the save starts, not taken from the render that created
    // this function.
    mutationFn: (values: OrderRules) => savePart(values, form.get().saved),
    onSuccess(stored) {
      // The text follows the stored state, not the field that was edited.
      toast.success(
        stored.allowOrders ? 'Pedidos pelo catálogo ligados!' : 'Configurações de pedidos salvas',
      );
      // Closing waits for success, so after a failure the sheet stays open with what the user
      // entered.
      onOpenChange(false);
    },
    onError: (failure) => form.refuse(failure),
  });

  // Saving needs a real difference from the saved values. They are compared by content, because
  // `withMethod` returns a new array each time: ticking and unticking Pix on ['cash'] gives
  // another ['cash'], which must not count as a change. In the minimum order, `cents || null`
  // stores 0 as null, so 0 and a blank field both mean no minimum, while 1500 stays 1500. An error
  // that the form holds for the payment methods takes precedence over the local message.
  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title="Pedidos pelo catálogo"
      description="Seus clientes montam a sacola e enviam o pedido direto para você."
      cancelLabel="Cancelar"
      submitLabel="Salvar"
      canSubmit={!deepEqual(form.values, form.saved) && !lacksMethod}
      isSending={save.isPending}
      onSubmit={form.submit((values) => save.mutate(values))}
    >
      <SwitchRow
        title="Receber pedidos pelo catálogo"
        description={
          allowOrders
            ? 'Os clientes podem finalizar o pedido no catálogo.'
            : 'Desligado: o catálogo funciona só como vitrine.'
        }
        checked={allowOrders}
        onCheckedChange={(checked) => form.set({ allowOrders: checked })}
      />
      <FormField
        form={form}
        name="minOrderCents"
        label="Pedido mínimo"
        hint="Deixe em branco para aceitar pedidos de qualquer valor."
      >
        {(control) => (
          <MoneyInput
            {...control}
            allowEmpty
            value={form.values.minOrderCents}
            onChange={(cents) => form.set({ minOrderCents: cents || null })}
          />
        )}
      </FormField>
      <PaymentMethods
        chosen={acceptedPaymentMethods}
        onChange={(chosen) => form.set({ acceptedPaymentMethods: chosen })}
        fault={
          form.errors['acceptedPaymentMethods'] ??
          (lacksMethod ? 'Escolha pelo menos uma forma de pagamento.' : undefined)
        }
      />
      <SwitchRow
        title="Exigir endereço"
        description="Pede o endereço completo mesmo quando o cliente escolhe retirar na loja."
        checked={form.values.requireAddress}
        onCheckedChange={(checked) => form.set({ requireAddress: checked })}
      />
      <CountedField
        form={form}
        name="orderMessage"
        label="Mensagem para o cliente"
        maxLength={catalogLengths.orderMessage}
        rows={3}
        hint="Aparece junto ao pedido. Ex.: prazo para confirmar."
        placeholder="Ex.: Confirmamos seu pedido pelo WhatsApp em até 30 minutos."
      />
      <DeliveryLine />
    </FormSheet>
  );
}

interface PaymentMethodsProps {
  chosen: OrderRules['acceptedPaymentMethods'];
  /**
   * Receives the complete new list, not just the method that was clicked.
   */
  onChange: (chosen: OrderRules['acceptedPaymentMethods']) => void;
  /**
   * Takes the place of the note about fiado and vale while it is set.
   */
  fault: string | undefined;
}

function PaymentMethods({ chosen, onChange, fault }: PaymentMethodsProps) {
  // The error and the note share this id. Just one of them is rendered at a time, so
  // `aria-describedby` has a target in both cases.
  const noteId = useId();
  return (
    <fieldset aria-describedby={noteId} className="grid grid-cols-1 gap-1">
      <legend className="mb-1 font-medium text-label">Formas de pagamento aceitas</legend>
      <div className="grid grid-cols-1 sm:grid-cols-2">
        {catalogPaymentMethods.map((method) => (
          <Checkbox
            key={method}
            label={paymentMethodLabels[method]}
            checked={chosen.includes(method)}
            onCheckedChange={(isAccepted) => onChange(withMethod(chosen, method, isAccepted))}
            className="min-h-11 items-center"
          />
        ))}
      </div>
      {fault ? (
        <Fault id={noteId}>{fault}</Fault>
      ) : (
        <p id={noteId} className="text-caption text-ink-3">
          Fiado e vale não aparecem no catálogo porque o cliente não é identificado.
        </p>
      )}
    </fieldset>
  );
}

/** Shows the active delivery methods, with a link to their settings. */
function DeliveryLine() {
  // Delivery belongs to the company's settings in the session, not to the `catalog` that this
  // sheet edits.
  const { delivery } = useMe().company.settings;
  return (
    <div className="flex items-center gap-3 border-t border-line pt-4">
      <Truck aria-hidden="true" className="size-5.5 shrink-0 text-ink-2" />
      <div className="min-w-0 grow">
        <p className="font-medium">Entrega e retirada</p>
        <p className="text-caption text-ink-3">{deliverySummary(delivery)}</p>
      </div>
      {/* The link changes the URL, which already closes the sheet. Closing the sheet here too would navigate back. */}
      <TextLink to={paths.shippingSettings}>Configurar</TextLink>
    </div>
  );
}
