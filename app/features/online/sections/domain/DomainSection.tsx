/*
 * Edits the catalogue's own domain and shows whether its DNS is set up. domainOf turns the
 * catalogue into form values, check and clean are handed to useCatalogSection, and tidy applies
 * clean to the visible field on blur. Both ways to remove a domain, emptying the field and
 * pressing the button, pass through confirmRemoval before state.onSave. The DNS card follows the
 * saved domain, so it is hidden while the form has unsaved changes.
 */
import { type CatalogSettings, CUSTOM_DOMAIN_PATTERN, type FieldMessages } from '@torvi/contracts';
import { Button, Input, Notice, useConfirm } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import GlobeSimple from '~icons/ph/globe-simple';
import { stripUrlScheme } from '../../shared/stripUrlScheme.ts';
import { CatalogSection, type CatalogSectionProps } from '../CatalogSection.tsx';
import { useCatalogSection } from '../useCatalogSection.ts';
import { DnsCard } from './DnsCard.tsx';
import { useDomainCheck } from './useDomainCheck.ts';

const exampleDomain = 'www.sualoja.com.br';

/**
 * The catalogue has null for no domain, but the text input needs a string.
 */
const domainOf = ({ customDomain }: CatalogSettings) => ({ customDomain: customDomain ?? '' });
type DomainForm = ReturnType<typeof domainOf>;

/** Reduces a typed URL to its domain: "HTTPS://www.LojaFlor.com.br/inicio" → "www.lojaflor.com.br". */
const clean = ({ customDomain }: DomainForm) => ({
  customDomain: stripUrlScheme(customDomain.trim()).replace(/\/.*$/s, '').toLowerCase(),
});

/**
 * Tests the cleaned text, so a pasted URL isn't refused for its scheme or path. An empty object
 * means no objection. An empty domain passes, because that is how a domain is removed.
 */
function check(values: DomainForm): FieldMessages {
  const { customDomain } = clean(values);
  if (customDomain === '' || CUSTOM_DOMAIN_PATTERN.test(customDomain)) return {};
  return { customDomain: `Domínio inválido. Use o formato ${exampleDomain}` };
}

/** Edits the store's own domain, under which the catalogue can be opened too. */
export function DomainSection({ catalog, title }: CatalogSectionProps) {
  const confirm = useConfirm();
  const { form, state } = useCatalogSection(catalog, domainOf, { check, clean });
  const domainCheck = useDomainCheck(catalog);
  // The saved domain; the edited one is in the form.
  const { customDomain } = catalog;

  function tidy() {
    const { values } = form.get();
    const tidied = clean(values);
    // `form.set` also removes the server's error message from the field, so it is called only if the domain has
    // changed.
    if (tidied.customDomain !== values.customDomain) form.set(tidied);
  }

  // Names the saved domain, because the field may already be empty when this is asked.
  const confirmRemoval = () =>
    confirm({
      title: 'Remover o domínio próprio?',
      description: `O catálogo deixa de abrir em ${customDomain}. O endereço padrão continua funcionando.`,
      confirmLabel: 'Remover domínio',
      tone: 'danger',
    });

  async function save() {
    // Only emptying a saved domain is a removal; without a saved one, an empty field is saved with
    // no question. The text is cleaned first, so a field with just spaces counts as empty.
    const isRemoval = customDomain && clean(form.get().values).customDomain === '';
    if (!isRemoval || (await confirmRemoval())) state.onSave();
  }

  // The field is emptied only after the confirmation, so cancelling leaves the form as it was.
  // This calls state.onSave directly, because save would find the empty field and ask a second
  // time.
  async function remove() {
    if (!(await confirmRemoval())) return;
    form.set({ customDomain: '' });
    state.onSave();
  }

  // onSave must come after the spread of state. The other way round, state.onSave would replace
  // save and skip the confirmation.
  return (
    <CatalogSection
      {...state}
      onSave={save}
      title={title}
      extra={
        !state.isDirty &&
        (customDomain ? (
          <DnsCard domain={customDomain} {...domainCheck} />
        ) : (
          <Notice tone="info" title="Como funciona">
            1) Cadastre o domínio acima e salve. 2) Mostramos o registro DNS que você deve criar. 3)
            Toque em Verificar. Em até 24 horas o catálogo passa a abrir no seu endereço.
          </Notice>
        ))
      }
    >
      <SettingsCard
        title="Seu domínio"
        description="Use o endereço da sua marca no lugar do endereço padrão do catálogo."
      >
        <FormField
          form={form}
          name="customDomain"
          label="Domínio"
          hint="Você precisa ter o domínio registrado (ex.: no Registro.br). Recomendamos usar o www."
        >
          {(control) => (
            <Input
              {...control}
              {...form.text('customDomain')}
              onBlur={tidy}
              leading={<GlobeSimple />}
              inputMode="url"
              autoCapitalize="none"
              autoComplete="off"
              spellCheck={false}
              placeholder={exampleDomain}
            />
          )}
        </FormField>
        {customDomain && !state.isDirty && (
          <Button variant="danger-soft" size="sm" className="justify-self-start" onClick={remove}>
            Remover domínio
          </Button>
        )}
      </SettingsCard>
    </CatalogSection>
  );
}
