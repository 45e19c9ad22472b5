import { toast } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import { useUploadLogo } from '../../api/catalog.ts';
import { storeLook } from '../../preview/storeLook.ts';
import { ACCENT_PALETTE, PRIMARY_PALETTE } from '../../shared/colors.ts';
import { CatalogSection, type CatalogSectionProps } from '../CatalogSection.tsx';
import { useCatalogSection } from '../useCatalogSection.ts';
import { BannersCard } from './BannersCard.tsx';
import { ColorField } from './ColorField.tsx';
import { identityOf } from './identityForm.ts';
import { LogoCard } from './LogoCard.tsx';
import { PreviewCard } from './PreviewCard.tsx';
import { useBannerBatch } from './useBannerBatch.ts';

/** Edits the catalogue's logo, banners and colours. */
export function IdentitySection({ catalog, title }: CatalogSectionProps) {
  const { name } = useMe().company;
  const { form, state } = useCatalogSection(catalog, identityOf);
  const logo = useUploadLogo();
  const batch = useBannerBatch(form);
  // Saving is disabled during an upload, because the new image would be missing from the saved data.
  const isUploading = logo.isPending || batch.progress !== undefined;

  const uploadLogo = (image: File) =>
    logo.mutate(image, {
      onSuccess(logoUrl) {
        // If the user has removed the old logo without saving, the form keeps this change, although the server has a
        // new logo now. So the new logo is also set in the form.
        form.set({ logoUrl });
        toast.success('Logotipo atualizado!');
      },
    });

  return (
    <CatalogSection
      {...state}
      title={title}
      subtitle="Logotipo, banners e cores da loja"
      saveDisabled={isUploading}
      saveHint={isUploading ? 'Espere o envio das imagens para salvar.' : undefined}
      asideLabel="Prévia do catálogo"
      aside={<PreviewCard {...storeLook(name, { ...form.values, theme: catalog.theme })} />}
    >
      <LogoCard
        logoUrl={form.values.logoUrl}
        isUploading={logo.isPending}
        onUpload={uploadLogo}
        onRemove={() => form.set({ logoUrl: null })}
      />
      <BannersCard form={form} batch={batch} />
      <SettingsCard title="Cores" description="Deixe o catálogo com a cara da sua marca.">
        <ColorField
          label="Cor principal"
          description="Botões, categorias e destaques."
          palette={PRIMARY_PALETTE}
          checkWhiteText
          error={form.errors['primaryColor']}
          {...form.value('primaryColor')}
        />
        <ColorField
          label="Cor de destaque"
          description="Selos de promoção, cupons e etiquetas."
          palette={ACCENT_PALETTE}
          error={form.errors['accentColor']}
          {...form.value('accentColor')}
        />
      </SettingsCard>
    </CatalogSection>
  );
}
