/*
 * Shows the links of the product feeds and a form for two tracking ids. The feeds are only read
 * from the catalogue, while the ids go through the section's form. Each keystroke is cleaned
 * before it reaches the form, and the check by the server's rules covers what cleaning can't, such
 * as an id that is too short.
 */
import type { CatalogSettings } from '@torvi/contracts';
import { Input, type InputProps, Notice, useDigitCaret } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import ChartLineUp from '~icons/ph/chart-line-up';
import FacebookLogo from '~icons/ph/facebook-logo';
import ShoppingBag from '~icons/ph/shopping-bag';
import { CatalogSection, type CatalogSectionProps } from '../CatalogSection.tsx';
import { useCatalogSection } from '../useCatalogSection.ts';
import { FeedCard } from './FeedCard.tsx';
import { googleFeedSteps, metaFeedSteps } from './feedSteps.ts';
import { checkTrackingIds, type TrackingIds, trackingIdIn, trackingIdsOf } from './trackingIds.ts';

/** Shows the product feeds for Google and Meta, and edits the ids of the tools that measure visits. */
export function IntegrationsSection({ catalog, title }: CatalogSectionProps) {
  // An id of null enters the form as '', so the inputs always have a string to show.
  const { form, state } = useCatalogSection(catalog, trackingIdsOf, { check: checkTrackingIds });
  return (
    <CatalogSection {...state} title={title}>
      <FeedsCard catalog={catalog} />
      <SettingsCard
        title="Medição de visitas"
        description="Acompanhe quem visita o catálogo e o resultado dos anúncios."
      >
        <TrackingIdField
          form={form}
          name="metaPixelId"
          label="ID do Meta Pixel"
          hint="No Gerenciador de Eventos da Meta, em Fontes de dados. Só números."
          leading={<FacebookLogo />}
          inputMode="numeric"
          placeholder="123456789012345"
        />
        <TrackingIdField
          form={form}
          name="gaMeasurementId"
          label="ID do Google Analytics 4"
          hint="No Google Analytics › Administrador › Fluxos de dados (ID da métrica)."
          leading={<ChartLineUp />}
          autoCapitalize="characters"
          placeholder="G-XXXXXXXXXX"
        />
      </SettingsCard>
    </CatalogSection>
  );
}

/**
 * The two notices are independent. A store with feeds that isn't published sees the links and the
 * warning, and one with neither sees both notices and no links.
 */
function FeedsCard({ catalog: { feeds, isPublished } }: { catalog: CatalogSettings }) {
  return (
    <SettingsCard
      title="Feeds de produtos"
      description="Seus produtos atualizados automaticamente em outras vitrines."
      flush
    >
      {feeds && (
        <>
          <FeedCard
            icon={<ShoppingBag />}
            title="Google Shopping"
            description="Apareça na aba Shopping e nos anúncios do Google."
            url={feeds.google}
            steps={googleFeedSteps}
          />
          <FeedCard
            icon={<FacebookLogo />}
            title="Instagram e Facebook"
            description="Marque produtos nos posts e crie uma loja no Instagram."
            url={feeds.meta}
            steps={metaFeedSteps}
          />
        </>
      )}
      {(!feeds || !isPublished) && (
        <div className="grid gap-3 p-4 sm:px-5">
          {!feeds && (
            <Notice tone="info">
              Os links dos feeds aparecem aqui assim que o recurso estiver ativo na sua loja.
            </Notice>
          )}
          {!isPublished && (
            <Notice tone="warning">
              Publique o catálogo para que o Google e a Meta consigam ler os seus produtos.
            </Notice>
          )}
        </div>
      )}
    </SettingsCard>
  );
}

/**
 * The native `form` attribute of an input is a string, so it is left out to make room for the form
 * object.
 */
interface TrackingIdFieldProps extends Omit<InputProps, 'form'> {
  form: Form<TrackingIds>;
  /**
   * Selects the form value and also the function that cleans the typed text.
   */
  name: keyof TrackingIds;
  label: string;
  hint: string;
}

/**
 * The remaining props come after those of the form field and win over them, but `value` and
 * `onChange` come last, so a caller can't bypass the cleaning.
 */
function TrackingIdField({ form, name, label, hint, ...input }: TrackingIdFieldProps) {
  const clean = trackingIdIn[name];
  const keepCaret = useDigitCaret('start', clean);
  return (
    <FormField form={form} name={name} label={label} hint={hint}>
      {(control) => (
        <Input
          {...control}
          {...input}
          autoComplete="off"
          spellCheck={false}
          value={form.values[name]}
          onChange={({ target }) => {
            // Must run before the form changes, while the input still has the raw text and the
            // caret where the user left it. When React then writes a different, cleaned text, the
            // browser would otherwise move the caret to the end.
            keepCaret(target);
            // Only the cleaned text is stored: typing "12a" as the Pixel id leaves "12". The
            // computed key leaves the other id as it is.
            form.set({ [name]: clean(target.value) });
          }}
        />
      )}
    </FormField>
  );
}
