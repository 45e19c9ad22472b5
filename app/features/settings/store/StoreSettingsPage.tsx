import {
  businessSegments,
  maxNameLength,
  maxStateRegistrationLength,
  maxStoreNameLength,
} from '@torvi/contracts';
import { Select, TaxIdInput } from '@torvi/ui';
import { AddressFields, ComplementField } from '#core/address/AddressFields.tsx';
import { EmailField } from '#core/form/EmailField.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { PhoneField } from '#core/form/PhoneField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useChangeCompany } from '#core/settings/company.ts';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';
import { useSettingsForm } from '#core/settings/useSettingsForm.ts';
import IdentificationCard from '~icons/ph/identification-card-fill';
import MapPin from '~icons/ph/map-pin-fill';
import Phone from '~icons/ph/phone-fill';
import { StoreLogoCard } from './StoreLogoCard.tsx';
import { checkStore, type StoreForm, storeChanges, storeForm } from './storeForm.ts';

export function StoreSettingsPage() {
  const change = useChangeCompany();
  const { company } = useMe();
  const { form, state } = useSettingsForm(storeForm(company), {
    check: checkStore,
    save: async (values, saved) => storeForm(await change('/company', storeChanges(values, saved))),
    savedText: 'Dados da loja salvos!',
  });

  return (
    <SettingsScaffold
      {...state}
      title="Dados da loja"
      description="Como a loja aparece no recibo, no catálogo e nas cobranças. O endereço com CEP também é o ponto de partida do frete."
    >
      <StoreLogoCard canEdit={state.canEdit} />
      <IdentityCard form={form} />
      <ContactCard form={form} />
      <SettingsCard
        icon={<MapPin />}
        title="Endereço"
        description="Usado no recibo, na retirada de pedidos e no catálogo (se você quiser mostrar)."
      >
        <AddressFields
          form={form}
          hints={{
            idle: cepHint,
            found: cepHint,
            running: 'Buscando endereço...',
            missing: 'CEP não encontrado. Preencha o endereço manualmente.',
            failed: 'Não foi possível buscar o CEP agora. Preencha manualmente.',
          }}
          streetLabel="Rua / avenida"
          complement={<ComplementField form={form} example="Loja 2, sala 10..." />}
          isOwn
        />
      </SettingsCard>
    </SettingsScaffold>
  );
}

const cepHint = 'Digite o CEP para preencher o endereço automaticamente.';

interface StoreCardProps {
  form: Form<StoreForm>;
}

function IdentityCard({ form }: StoreCardProps) {
  return (
    <SettingsCard
      icon={<IdentificationCard />}
      title="Identificação"
      description="Aparece no recibo, no catálogo e nas cobranças."
    >
      <TextField
        form={form}
        name="name"
        label="Nome da loja (nome fantasia)"
        required
        maxLength={maxStoreNameLength}
        autoComplete="organization"
        placeholder="Ateliê Girassol"
      />
      <TextField
        form={form}
        name="legalName"
        label="Razão social"
        hint="Opcional. Como está no CNPJ."
        maxLength={maxNameLength}
        placeholder="Girassol Comércio de Roupas LTDA"
      />
      <div className="grid gap-4 sm:grid-cols-2">
        <FormField
          form={form}
          name="document"
          label="CNPJ ou CPF"
          hint="Sem CNPJ? Use o CPF do responsável."
        >
          {(control) => <TaxIdInput {...control} {...form.value('document')} />}
        </FormField>
        <TextField
          form={form}
          name="stateRegistration"
          label="Inscrição estadual"
          hint="Opcional."
          maxLength={maxStateRegistrationLength}
          inputMode="numeric"
          placeholder="Isento"
        />
      </div>
      <FormField
        form={form}
        name="segment"
        label="Segmento"
        hint="Ajuda a sugerir categorias e textos para o seu tipo de loja."
      >
        {(control) => (
          <Select {...control} {...form.text('segment')} placeholder="Escolha o segmento">
            {businessSegments.map(({ value, label }) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
          </Select>
        )}
      </FormField>
    </SettingsCard>
  );
}

function ContactCard({ form }: StoreCardProps) {
  return (
    <SettingsCard
      icon={<Phone />}
      title="Contato"
      description="Seus clientes usam estes contatos no catálogo e no recibo."
    >
      <div className="grid gap-4 sm:grid-cols-2">
        <PhoneField
          form={form}
          name="whatsapp"
          label="WhatsApp da loja"
          hint="Recebe os pedidos do catálogo."
        />
        <PhoneField form={form} name="phone" label="Telefone" hint="Opcional." isLandline />
      </div>
      <EmailField
        form={form}
        name="email"
        label="E-mail da loja"
        placeholder="contato@sualoja.com.br"
        isOwn
      />
    </SettingsCard>
  );
}
