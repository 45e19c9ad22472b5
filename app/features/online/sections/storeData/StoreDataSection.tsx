/*
 * Puts together the form for the store's public data out of four cards that share one form object.
 * The section hook creates the form from the catalogue, and the cards read and set its values
 * directly, so saving covers all of them at once. Some of what they show isn't part of the form:
 * the fallback phone number and the address come from the company of the signed-in user. Business
 * hours change shape on the way, from lists by weekday in the form to one flat list in the editor
 * and back.
 */
import {
  addressLine,
  type BusinessHoursInterval,
  catalogLengths,
  formatPhone,
  formatTaxId,
  taxIdKind,
} from '@torvi/contracts';
import { cx, SwitchRow } from '@torvi/ui';
import type { ReactNode } from 'react';
import { CountedField } from '#core/form/CountedField.tsx';
import { EmailField } from '#core/form/EmailField.tsx';
import { PhoneField } from '#core/form/PhoneField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import ArrowRight from '~icons/ph/arrow-right';
import { DEFAULT_BUSINESS_HOURS, hoursByDay, hoursOfWeek } from '../../shared/businessHours.ts';
import { CatalogSection, type CatalogSectionProps } from '../CatalogSection.tsx';
import { useCatalogSection } from '../useCatalogSection.ts';
import { BusinessHoursEditor } from './BusinessHoursEditor.tsx';
import { checkStoreData, type StoreData, storeDataOf } from './storeData.ts';

/** Edits what the catalogue shows about the store: introduction, contact, address and business hours. */
export function StoreDataSection({ catalog, title }: CatalogSectionProps) {
  // The check covers the WhatsApp number, phone and e-mail. The other texts are limited by the
  // `maxLength` of their fields.
  const { form, state } = useCatalogSection(catalog, storeDataOf, { check: checkStoreData });
  return (
    <CatalogSection {...state} title={title}>
      <IntroductionCard form={form} />
      <ContactCard form={form} />
      <AddressCard form={form} />
      <HoursCard form={form} />
    </CatalogSection>
  );
}

/**
 * Each card gets the whole form, not a part of it, and picks its fields by name.
 */
interface CardProps {
  form: Form<StoreData>;
}

function IntroductionCard({ form }: CardProps) {
  return (
    <SettingsCard title="Apresentação" description="O que o cliente lê logo ao abrir o catálogo.">
      <CountedField
        form={form}
        name="headline"
        label="Frase de destaque"
        maxLength={catalogLengths.headline}
        hint="Ex.: Moda fitness que acompanha seu ritmo"
        placeholder="Uma frase curta sobre a sua loja"
      />
      <CountedField
        form={form}
        name="description"
        label="Sobre a loja"
        maxLength={catalogLengths.description}
        rows={4}
        hint="Conte o que você vende, prazos e diferenciais."
        placeholder="Ex.: Conjuntos, leggings e tops com tecido de alta performance. Enviamos para todo o Brasil!"
      />
    </SettingsCard>
  );
}

function ContactCard({ form }: CardProps) {
  const { company } = useMe();
  // Holds the company's number or a falsy value, not a strict boolean. The hint about the fallback
  // shows while the field is empty and the company has a number; as soon as something is typed,
  // the general hint returns.
  const isStoresNumberUsed = form.values.whatsapp === '' && company.whatsapp;
  return (
    <SettingsCard title="Contato" description="Os pedidos e dúvidas chegam por aqui.">
      <div className="grid gap-4 sm:grid-cols-2">
        <PhoneField
          form={form}
          name="whatsapp"
          label="WhatsApp"
          hint={
            isStoresNumberUsed
              ? `Se ficar em branco, vale o da loja: ${formatPhone(company.whatsapp)}.`
              : 'Recebe as mensagens e os pedidos do catálogo.'
          }
        />
        <PhoneField form={form} name="phone" label="Telefone fixo (opcional)" isLandline />
      </div>
      <EmailField
        form={form}
        name="email"
        label="E-mail (opcional)"
        placeholder="contato@sualoja.com.br"
      />
    </SettingsCard>
  );
}

/**
 * Of all that is shown here, the form holds only the switch. The address itself is read-only, and
 * the link leads to the settings where it can be edited.
 */
function AddressCard({ form }: CardProps) {
  const { company } = useMe();
  // `document` is the company's tax number here and hides the browser's global of the same name
  // within this function. Without a number, its row is left out.
  const { name, legalName, document } = company;
  // An empty result counts as a missing address: the row stays, with a text in the warning colour,
  // so that the user notices the gap.
  const address = addressLine(' · ', company);
  return (
    <SettingsCard title="Endereço" description="Vem do cadastro da loja." flush>
      <SwitchRow
        title="Mostrar endereço no catálogo"
        description="Ajuda quem quer retirar ou visitar a loja."
        checked={form.values.showAddress}
        onCheckedChange={(showAddress) => form.set({ showAddress })}
      />
      <div className="px-4 py-3.5 sm:px-5">
        <dl className="grid grid-cols-[auto_minmax(0,1fr)] gap-x-4 gap-y-1.5 text-label">
          <StoreFact label="Loja">{legalName || name}</StoreFact>
          {document && <StoreFact label={taxIdKind(document)}>{formatTaxId(document)}</StoreFact>}
          <StoreFact label="Endereço" isMissing={!address}>
            {address || 'Endereço não cadastrado'}
          </StoreFact>
        </dl>
        <TextLink to={paths.storeSettings} className="mt-2.5 whitespace-normal text-left">
          <span>
            Editar em Configurações ›{' '}
            <span className="whitespace-nowrap">
              Dados da loja <ArrowRight className="inline" />
            </span>
          </span>
        </TextLink>
      </div>
    </SettingsCard>
  );
}

interface StoreFactProps {
  label: string;
  /**
   * Changes the colour only. The caller still has to pass the text that stands in for the missing
   * value.
   */
  isMissing?: boolean;
  children: ReactNode;
}

/**
 * Returns a fragment because the term and its value must be direct children of the two-column
 * grid. A wrapping element would take up a single cell and break the alignment between rows.
 */
function StoreFact({ label, isMissing, children }: StoreFactProps) {
  return (
    <>
      <dt className="text-ink-3">{label}</dt>
      <dd className={cx('wrap-anywhere', isMissing && 'text-warning')}>{children}</dd>
    </>
  );
}

function HoursCard({ form }: CardProps) {
  const { businessHours } = form.values;
  // The form keeps the hours by weekday, which lets a save combine a change to Tuesday with
  // another device's change to Monday. The editor needs one flat list, so the hours are converted
  // here and converted back in `change`.
  const hours = hoursOfWeek(businessHours);
  // The card's switch has no value of its own: it is on as long as any interval exists. Closing
  // the last open day in the editor therefore turns it off as well.
  const hasHours = hours.length > 0;
  // Replaces the whole week, so callers must pass the hours of all days, not just the changed one.
  const change = (changed: readonly BusinessHoursInterval[]) =>
    form.set({ businessHours: hoursByDay(changed) });
  return (
    <SettingsCard
      id="horario"
      title="Horário de funcionamento"
      description="Fora do horário, o catálogo avisa que a loja está fechada."
      power={{
        title: 'Definir horário de funcionamento',
        description: hasHours
          ? 'Configure os dias e horários abaixo.'
          : 'Sem horário definido, o catálogo aparece sempre aberto.',
        checked: hasHours,
        // Turning the switch off empties the week. Turning it on again starts from the default
        // hours and doesn't bring back the earlier ones.
        onCheckedChange: (isOn) => change(isOn ? DEFAULT_BUSINESS_HOURS : []),
      }}
      flush
    >
      <BusinessHoursEditor value={hours} onChange={change} />
      <CountedField
        form={form}
        name="closedMessage"
        label="Mensagem de loja fechada"
        className="p-4 sm:px-5"
        maxLength={catalogLengths.closedMessage}
        hint="Aparece quando o cliente visita fora do horário."
        placeholder="Estamos fechados agora. Deixe seu pedido que respondemos assim que abrirmos!"
      />
    </SettingsCard>
  );
}
