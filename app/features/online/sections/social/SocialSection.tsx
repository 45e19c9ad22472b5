/*
 * Edits the store's social profiles and website, and lets the user try out each link before
 * saving. One form holds the four texts just as they were typed. On every render, a field turns
 * its current text into a URL, which decides whether its button is enabled and what it opens. The
 * URL is not written back to the form.
 */
import { type CatalogSettings, catalogLengths } from '@torvi/contracts';
import { IconButton, Input, type InputProps } from '@torvi/ui';
import { openLink } from '#core/browser/openLink.ts';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import ArrowSquareOut from '~icons/ph/arrow-square-out';
import FacebookLogo from '~icons/ph/facebook-logo';
import GlobeSimple from '~icons/ph/globe-simple';
import InstagramLogo from '~icons/ph/instagram-logo';
import TiktokLogo from '~icons/ph/tiktok-logo';
import { CatalogSection, type CatalogSectionProps } from '../CatalogSection.tsx';
import { useCatalogSection } from '../useCatalogSection.ts';
import { profileLinks } from './profileLinks.ts';

/**
 * The keys must match those of the link functions and of the length limits, because a field uses
 * its name to look up both. Null becomes an empty string, for which the link functions return
 * null.
 */
const profilesOf = ({ instagram, facebook, tiktok, website }: CatalogSettings) => ({
  instagram: instagram ?? '',
  facebook: facebook ?? '',
  tiktok: tiktok ?? '',
  website: website ?? '',
});

export function SocialSection({ catalog, title }: CatalogSectionProps) {
  const { form, state } = useCatalogSection(catalog, profilesOf);
  return (
    <CatalogSection {...state} title={title}>
      <SettingsCard
        title="Onde mais encontrar sua loja"
        description="Os links aparecem no catálogo para o cliente seguir você."
      >
        <ProfileField
          form={form}
          name="instagram"
          label="Instagram"
          hint="Pode colar o link do perfil ou só o @."
          leading={<InstagramLogo />}
          placeholder="@sualoja"
        />
        <ProfileField
          form={form}
          name="facebook"
          label="Facebook"
          leading={<FacebookLogo />}
          placeholder="facebook.com/sualoja"
        />
        <ProfileField
          form={form}
          name="tiktok"
          label="TikTok"
          leading={<TiktokLogo />}
          placeholder="@sualoja"
        />
        <ProfileField
          form={form}
          name="website"
          label="Site"
          leading={<GlobeSimple />}
          type="url"
          inputMode="url"
          placeholder="www.sualoja.com.br"
        />
      </SettingsCard>
    </CatalogSection>
  );
}

/**
 * Derived from the selector, so a profile added there becomes a valid field name here, and the
 * compiler then asks for its link function and limit.
 */
type Profiles = ReturnType<typeof profilesOf>;

/**
 * The input's own `form` attribute is a string in HTML, so it is left out to make room for the
 * form object. What isn't named here, such as the icon or placeholder, passes through to the
 * input.
 */
interface ProfileFieldProps extends Omit<InputProps, 'form'> {
  form: Form<Profiles>;
  name: keyof Profiles;
  label: string;
  hint?: string;
}

/** Shows a field for a profile, with a button that opens the profile's URL. */
function ProfileField({ form, name, label, hint, ...input }: ProfileFieldProps) {
  const link = profileLinks[name](form.values[name]);
  // The website's label is a common noun, so it is written in lower case within the phrase: "Abrir
  // site", but "Abrir Instagram".
  const openLabel = `Abrir ${name === 'website' ? 'site' : label}`;
  return (
    <FormField form={form} name={name} label={label} hint={hint}>
      {(control) => (
        <div className="flex items-center gap-2">
          <Input
            {...control}
            {...form.text(name)}
            {...input}
            maxLength={catalogLengths[name]}
            autoCapitalize="none"
            spellCheck={false}
            className="min-w-0 grow"
          />
          <IconButton
            variant="outline"
            square
            aria-label={openLabel}
            title={openLabel}
            disabled={!link}
            onClick={() => link && openLink(link)}
          >
            <ArrowSquareOut />
          </IconButton>
        </div>
      )}
    </FormField>
  );
}
