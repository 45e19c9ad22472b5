/*
 * Lets a store edit its search title and description next to a live sketch of a search result. The
 * form starts from the stored texts, with a missing text as an empty string. As long as a text is
 * empty, the sketch shows a fallback built from the store's name and catalogue, and the same
 * fallback serves as the field's placeholder. The suggest button writes that fallback into the
 * form, where it becomes the store's own text once saved. The state from the section hook goes to
 * the surrounding page frame, while the form goes to the fields.
 */
import {
  type CatalogSettings,
  catalogLengths,
  storeNameWithNoun,
  truncate,
} from '@torvi/contracts';
import { Avatar, Button } from '@torvi/ui';
import { CountedField } from '#core/form/CountedField.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import MagicWand from '~icons/ph/magic-wand';
import { stripUrlScheme } from '../../shared/stripUrlScheme.ts';
import { CatalogSection, type CatalogSectionProps } from '../CatalogSection.tsx';
import { useCatalogSection } from '../useCatalogSection.ts';

/**
 * Turns null into an empty string, so that the inputs have a text to show. The empty string also
 * matters further down, where `||` picks the fallback for it; with `??` there, a cleared field
 * would leave the sketch blank.
 */
const seoOf = ({ seoTitle, seoDescription }: CatalogSettings) => ({
  seoTitle: seoTitle ?? '',
  seoDescription: seoDescription ?? '',
});

/**
 * The contract's limits apply to the fields, the placeholders and the suggestion alike, so a
 * suggested text fits its field. The sketch cuts at its own, separate lengths.
 */
const { seoTitle: maxTitleLength, seoDescription: maxTextLength } = catalogLengths;

/** Edits the title and description that search engines show for the catalogue. */
export function SeoSection({ catalog, title }: CatalogSectionProps) {
  const { name } = useMe().company;
  const { form, state } = useCatalogSection(catalog, seoOf);
  const { seoTitle, seoDescription } = form.values;
  // Built from the catalogue passed in, not from the form, so typing here doesn't change the
  // fallback. The suggestion also collapses runs of whitespace in the description, line breaks
  // included, before it is cut, so that they don't use up the limit.
  const usual = usualTexts(name, catalog);

  return (
    <CatalogSection {...state} title={title} subtitle="Como sua loja aparece no Google">
      <SettingsCard
        title="Prévia no Google"
        description="Ilustração de como o resultado pode aparecer na busca."
      >
        <SearchResult
          catalog={catalog}
          title={seoTitle || usual.title}
          description={seoDescription || usual.description}
        />
      </SettingsCard>
      <SettingsCard
        title="Título e descrição"
        description="Use as palavras que seus clientes procuram, como “moda fitness em Campinas”."
        action={
          <Button
            variant="soft"
            size="sm"
            leftIcon={<MagicWand />}
            onClick={() =>
              form.set({
                seoTitle: truncate(usual.title, maxTitleLength),
                seoDescription: truncate(usual.description.replace(/\s+/g, ' '), maxTextLength),
              })
            }
          >
            Sugerir
          </Button>
        }
      >
        <CountedField
          form={form}
          name="seoTitle"
          label="Título da página"
          maxLength={maxTitleLength}
          hint={`Até ${maxTitleLength} caracteres. Em branco, usamos o nome e a frase de destaque.`}
          placeholder={truncate(usual.title, maxTitleLength)}
        />
        <CountedField
          form={form}
          name="seoDescription"
          label="Descrição"
          maxLength={maxTextLength}
          rows={3}
          hint={`Até ${maxTextLength} caracteres. Diga o que você vende e como comprar.`}
          placeholder={truncate(usual.description, maxTextLength)}
        />
      </SettingsCard>
    </CatalogSection>
  );
}

/** Returns the title and description that are used as long as the store hasn't written any. */
function usualTexts(storeName: string, { headline, description }: CatalogSettings) {
  // A store named Flor without a headline gets "Flor | Catálogo online". `||` makes an empty
  // headline or description count as missing, just like null. Nothing is shortened here: a long
  // description comes back whole, and the callers cut it to the length they need.
  return {
    title: `${storeName} | ${headline || 'Catálogo online'}`,
    description:
      description ||
      `Veja os produtos da ${storeNameWithNoun(storeName)} e faça seu pedido pelo WhatsApp.`,
  };
}

/**
 * The title and description arrive with the fallback already applied, so the sketch needn't know
 * whether the store wrote them.
 */
interface SearchResultProps {
  catalog: CatalogSettings;
  title: string;
  description: string;
}

/** Shows an example of a search result. Always in the light theme, like the search engine's own page. */
function SearchResult({ catalog: { url, logoUrl }, title, description }: SearchResultProps) {
  const { name } = useMe().company;
  // Imitates the breadcrumb of a search result: if "loja.example/flor" is left without the scheme,
  // it becomes "loja.example › flor".
  const address = stripUrlScheme(url).split('/').join(' › ');
  return (
    <div
      data-theme="light"
      className="grid grid-cols-1 gap-1 rounded-lg border border-line bg-[#fff] p-4 font-[Arial,sans-serif] text-[#202124]"
    >
      <div className="flex items-center gap-3">
        <Avatar name={name} src={logoUrl} size={28} />
        <div className="min-w-0 text-caption leading-snug">
          <p className="truncate text-label">{name}</p>
          <p className="truncate text-[#4d5156]">{address}</p>
        </div>
      </div>
      <p className="text-[#1a0dab] text-title wrap-anywhere">{truncate(title, 62)}</p>
      <p className="line-clamp-3 text-[#4d5156] text-label wrap-anywhere">
        {truncate(description, 158)}
      </p>
    </div>
  );
}
