/*
 * Edits the store's privacy policy and offers a template filled with the store's data. The text
 * lives in the section's form, and the template only replaces it there, so nothing is stored until
 * the user saves. Whether the text is blank decides where the template is offered and whether the
 * user is asked first.
 */
import { type CatalogSettings, catalogLengths } from '@torvi/contracts';
import { Button, Notice, useConfirm } from '@torvi/ui';
import { CountedField } from '#core/form/CountedField.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import MagicWand from '~icons/ph/magic-wand';
import { CatalogSection, type CatalogSectionProps } from '../CatalogSection.tsx';
import { useCatalogSection } from '../useCatalogSection.ts';
import { privacyPolicyTemplate } from './privacyPolicyTemplate.ts';

/**
 * A policy of null becomes '', so the code below can use string methods on it.
 */
const policyOf = ({ privacyPolicy }: CatalogSettings) => ({ privacyPolicy: privacyPolicy ?? '' });

export function PrivacySection({ catalog, title }: CatalogSectionProps) {
  const confirm = useConfirm();
  const { company } = useMe();
  const { form, state } = useCatalogSection(catalog, policyOf);
  const { privacyPolicy } = form.values;
  // Text of nothing but spaces or line breaks counts as blank, so it may be replaced without
  // asking.
  const isBlank = privacyPolicy.trim() === '';
  // A text at exactly the limit can still be saved. A longer one stays in the field, but saving is
  // disabled and a hint says why.
  const isTooLong = privacyPolicy.length > catalogLengths.privacyPolicy;

  async function takeTemplate() {
    // For a blank text, `||` skips the dialog, as there is nothing to lose.
    const isSure =
      isBlank ||
      (await confirm({
        title: 'Substituir o texto atual?',
        description:
          'O texto que está no campo será trocado pelo modelo padrão. Você ainda pode desistir sem salvar.',
        confirmLabel: 'Usar o modelo',
      }));
    if (!isSure) return;
    // The catalogue's own e-mail and WhatsApp come before those of the company. `||` also falls
    // back when they are empty strings, which `??` would keep.
    form.set({
      privacyPolicy: privacyPolicyTemplate({
        ...company,
        email: catalog.email || company.email,
        whatsapp: catalog.whatsapp || company.whatsapp,
      }),
    });
  }

  return (
    <CatalogSection
      {...state}
      title={title}
      saveDisabled={isTooLong}
      saveHint={isTooLong ? 'O texto passa de 20.000 caracteres.' : undefined}
    >
      {isBlank && (
        <Notice
          tone="info"
          title="Comece pelo modelo pronto"
          action={
            <Button size="sm" variant="outline" onClick={takeTemplate}>
              Usar o modelo padrão
            </Button>
          }
        >
          Preenchemos com os dados da sua loja, seguindo a LGPD. Depois é só revisar e salvar.
        </Notice>
      )}
      <SettingsCard
        title="Texto da política"
        description="Explica aos clientes como você usa os dados dos pedidos (LGPD)."
        action={
          !isBlank && (
            <Button size="sm" variant="soft" leftIcon={<MagicWand />} onClick={takeTemplate}>
              Modelo
            </Button>
          )
        }
      >
        <CountedField
          form={form}
          name="privacyPolicy"
          label="Política de privacidade"
          maxLength={catalogLengths.privacyPolicy}
          rows={16}
          takesMore
          hint="Revise o texto: ele deve refletir como a sua loja trabalha."
          placeholder="Escreva aqui como a loja coleta, usa e protege os dados dos clientes."
        />
      </SettingsCard>
    </CatalogSection>
  );
}
