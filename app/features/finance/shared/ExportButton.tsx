import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import DownloadSimple from '~icons/ph/download-simple';

/** Button that opens an `ExportSheet`. Hidden from members without permission to export data. */
export function ExportButton({ onOpen }: { onOpen: () => void }) {
  if (!usePermission('data.export')) return null;
  return (
    <HeaderAction showLabel quiet icon={<DownloadSimple />} label="Exportar" onClick={onOpen} />
  );
}
