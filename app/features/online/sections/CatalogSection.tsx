import type { CatalogSettings } from '@torvi/contracts';
import type { ComponentProps } from 'react';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';

/** Props that `CatalogSectionPage` passes to each settings section. */
export interface CatalogSectionProps {
  catalog: CatalogSettings;
  title: string;
}

/** Lays out a settings section, with a link back to the catalogue page and a bar with the save button. */
export function CatalogSection(props: Omit<ComponentProps<typeof SettingsScaffold>, 'back'>) {
  return <SettingsScaffold back={useBackTarget(paths.catalog)} saveLabel="Salvar" {...props} />;
}
