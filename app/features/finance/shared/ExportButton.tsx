import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import DownloadSimple from '~icons/ph/download-simple';

/** Opens the `ExportSheet` of a screen, for those who may take data along. */
export function ExportButton({ onOpen }: { onOpen: () => void }) {
  if (!usePermission('data.export')) return null;
  return (
    <HeaderAction showLabel quiet icon={<DownloadSimple />} label="Exportar" onClick={onOpen} />
  );
}
