/*
 * Renders three cards of the customer form: document and birthday, store credit, and tags with
 * notes and marketing consent. The cards keep no values of their own. They read from the form
 * object they are given and report a change through it, mostly as a set call with just the changed
 * field. The credit card also depends on a permission of its own.
 */
import { maxCustomerNotesLength, tagLimits } from '@torvi/contracts';
import {
  Card,
  CardBody,
  CardHeader,
  Chip,
  ChipsInput,
  MoneyInput,
  SwitchRow,
  TaxIdInput,
} from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { BirthdayPicker } from './BirthdayPicker.tsx';
import type { CustomerCardProps } from './CustomerCardProps.ts';

/**
 * The document input spreads what form.value returns, while the birthday, which is a string or
 * null, is wired by hand through value and set.
 */
export function DocumentCard({ form }: CustomerCardProps) {
  const { values, set } = form;
  return (
    <Card>
      <CardHeader title="Documento e aniversário" />
      <CardBody className="grid grid-cols-1 gap-4">
        <FormField
          form={form}
          name="document"
          label="CPF ou CNPJ"
          hint="Opcional. Útil para vendas no atacado e notas."
        >
          {(control) => (
            <TaxIdInput {...control} {...form.value('document')} placeholder="000.000.000-00" />
          )}
        </FormField>
        <FormField
          form={form}
          name="birthDate"
          label="Aniversário"
          hint="O ano é opcional. Veja quem faz aniversário em Clientes › Aniversariantes do mês."
        >
          {(control) => (
            <BirthdayPicker
              {...control}
              value={values.birthDate}
              onChange={(birthDate) => set({ birthDate })}
            />
          )}
        </FormField>
      </CardBody>
    </Card>
  );
}

/**
 * The form stores "no limit" as null, but the money input works with numbers. Null is therefore
 * shown as 0, and a 0 coming back is stored as null, so a limit of zero means unlimited credit and
 * not a ban: 5000 stays 5000, 0 becomes null. To forbid credit, the switch must be off. Switching
 * it off hides the limit field but doesn't clear creditLimitCents.
 */
export function CreditCard({ form }: CustomerCardProps) {
  const { values, set } = form;
  // Separate from customers.manage, which opens the page. Without this permission the switch and
  // the limit stay visible but are disabled.
  const maySet = usePermission('customers.fiado');
  return (
    <Card>
      <CardHeader
        title="Fiado"
        subtitle="Chega de caderninho: as compras fiado ficam anotadas na conta do cliente, com extrato pelo WhatsApp."
      />
      <CardBody className="grid grid-cols-1 gap-3 pt-2 sm:pt-2">
        <SwitchRow
          title="Pode comprar fiado"
          description={
            maySet
              ? 'Libera a opção "Fiado" na hora da venda.'
              : 'Somente quem tem permissão de fiado pode alterar.'
          }
          disabled={!maySet}
          checked={values.allowCredit}
          onCheckedChange={(allowCredit) => set({ allowCredit })}
        />
        {values.allowCredit && (
          <FormField
            form={form}
            name="creditLimitCents"
            label="Limite de fiado"
            hint="Deixe em branco para não ter limite."
          >
            {(control) => (
              <MoneyInput
                {...control}
                allowEmpty
                placeholder="Sem limite"
                disabled={!maySet}
                value={values.creditLimitCents ?? 0}
                onChange={(cents) => set({ creditLimitCents: cents || null })}
              />
            )}
          </FormField>
        )}
      </CardBody>
    </Card>
  );
}

const tagSuggestions = ['VIP', 'Revendedora', 'Atacado', 'Indicação', 'Instagram'];

/**
 * Tags can be typed or added by tapping a suggestion. A tap writes through set without passing
 * through ChipsInput, so the condition on tagLimits.max around the suggestions is what stops taps
 * from exceeding the maximum. The suggestions also disappear once none is left to offer.
 */
export function MoreCard({ form }: CustomerCardProps) {
  const { values, set } = form;
  // Compared in lower case, so that a typed "vip" counts as VIP. With the tags "vip" and
  // "Atacado", only Revendedora, Indicação and Instagram are still offered.
  const present = new Set(values.tags.map((tag) => tag.toLowerCase()));
  const offered = tagSuggestions.filter((tag) => !present.has(tag.toLowerCase()));
  return (
    <Card>
      <CardHeader title="Mais informações" />
      <CardBody className="grid grid-cols-1 gap-4">
        <div className="grid grid-cols-1 gap-2.5">
          <FormField
            form={form}
            name="tags"
            label="Etiquetas"
            hint="Ajudam a separar grupos: VIP, revendedoras, atacado..."
          >
            {(control) => (
              <ChipsInput
                {...control}
                {...tagLimits}
                placeholder="Ex.: VIP, revendedora"
                value={values.tags}
                onChange={(tags) => set({ tags })}
              />
            )}
          </FormField>
          {offered.length > 0 && values.tags.length < tagLimits.max && (
            <div className="flex flex-wrap gap-2">
              {offered.map((tag) => (
                <Chip key={tag} size="sm" onClick={() => set({ tags: [...values.tags, tag] })}>
                  {tag}
                </Chip>
              ))}
            </div>
          )}
        </div>
        <TextField
          form={form}
          name="notes"
          label="Observações"
          rows={3}
          maxLength={maxCustomerNotesLength}
          placeholder="Tamanho que usa, preferências, melhor horário para chamar..."
        />
        <SwitchRow
          title="Aceita receber novidades e promoções"
          description="Pergunte antes de marcar (LGPD). Só envie ofertas para quem aceitou."
          checked={values.marketingConsent}
          onCheckedChange={(marketingConsent) => set({ marketingConsent })}
        />
      </CardBody>
    </Card>
  );
}
