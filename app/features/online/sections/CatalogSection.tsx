import type { CatalogSettings } from '@torvi/contracts';
import type { ComponentProps } from 'react';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';

/** What `CatalogSectionPage` hands to each section. */
export interface CatalogSectionProps {
  catalog: CatalogSettings;
  title: string;
}

/** The frame of a section: the way back, its cards, and the bar that saves them. */
export function CatalogSection(props: Omit<ComponentProps<typeof SettingsScaffold>, 'back'>) {
  return <SettingsScaffold back={useBackTarget(paths.catalog)} saveLabel="Salvar" {...props} />;
}
