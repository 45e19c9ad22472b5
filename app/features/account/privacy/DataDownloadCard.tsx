/*
 * Offers the owner a button that downloads the store's data as JSON, and tells other users why
 * they can't. The two props act differently: without `isOwner` the button is replaced by a
 * sentence, while `disabled` keeps it visible but unusable.
 */
import { Button, toast } from '@torvi/ui';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import DownloadSimple from '~icons/ph/download-simple';
import FileArrowDown from '~icons/ph/file-arrow-down-fill';
import { useDownloadStoreData } from '../api/privacy.ts';

interface DataDownloadCardProps {
  isOwner: boolean;
  disabled: boolean;
}

export function DataDownloadCard({ isOwner, disabled }: DataDownloadCardProps) {
  const download = useDownloadStoreData();
  // The callback is passed to `mutate` and not to the hook, so the message doesn't appear if the
  // card has been unmounted before the request succeeds.
  const start = () =>
    download.mutate(undefined, {
      onSuccess: () =>
        toast.success('Download iniciado!', {
          description: 'O arquivo tem todos os dados da loja em formato JSON.',
        }),
    });

  return (
    <SettingsCard
      icon={<FileArrowDown />}
      title="Baixar todos os dados"
      description="Uma cópia completa: produtos, clientes, vendas, fiado, cupons, finanças e caixas. Útil para guardar ou levar para outro sistema."
    >
      {isOwner ? (
        <Button
          variant="outline"
          leftIcon={<DownloadSimple />}
          disabled={disabled}
          loading={download.isPending}
          onClick={start}
          className="sm:justify-self-start"
        >
          Baixar meus dados (JSON)
        </Button>
      ) : (
        <p className="text-ink-2">Somente o proprietário da loja pode baixar todos os dados.</p>
      )}
      <p className="text-caption text-ink-3">
        Para planilhas prontas (Excel, PDF), use Exportar relatórios.
      </p>
    </SettingsCard>
  );
}
