/*
 * Lists the reports that can be exported and opens a sheet for the chosen one. The permission for
 * exports decides whether the list or an explanation is shown, and each report then has its own
 * `allowed` flag. `Reports` holds the choice, and its rows only report clicks back to it.
 */
import type { ExportType } from '@torvi/contracts';
import { Card, EmptyState, IlloChart, ListItem, ListSkeleton, Notice } from '@torvi/ui';
import { useState } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { SettingsPageLayout } from '#core/settings/SettingsPageLayout.tsx';
import { useExportTypes } from '#features/finance/api/exports.ts';
import Table from '~icons/ph/table';
import { ExportReportSheet } from './ExportReportSheet.tsx';

export function ExportsPage() {
  const canExport = usePermission('data.export');
  return (
    <SettingsPageLayout
      title="Exportar relatórios"
      description={
        canExport &&
        'Escolha o relatório, o período e o formato. O arquivo é gerado na hora e baixado no seu aparelho.'
      }
    >
      {canExport ? (
        <Reports />
      ) : (
        <EmptyState
          illustration={<IlloChart />}
          title="Sem acesso às exportações"
          description="Peça ao responsável pela loja a permissão “Exportar relatórios”."
        />
      )}
    </SettingsPageLayout>
  );
}

/**
 * Mounted only for users with the export permission, so `useExportTypes` doesn't run for the
 * others.
 */
function Reports() {
  const types = useExportTypes();
  const [chosen, setChosen] = useState<ExportType>();
  // Kept apart from `chosen`, so that closing changes only this flag. The sheet stays mounted with
  // its report and can close by itself, instead of disappearing along with its content.
  const [isOpen, setOpen] = useState(false);

  function open(type: ExportType) {
    setChosen(type);
    setOpen(true);
  }

  return (
    <>
      <ReadList list={types} what="os relatórios" skeleton={<ListSkeleton rows={6} />}>
        {(rows) => (
          <Card className="divide-y divide-line overflow-hidden">
            {rows.map((type) => (
              <ReportRow key={type.type} report={type} onOpen={() => open(type)} />
            ))}
          </Card>
        )}
      </ReadList>
      {types.data && (
        <Notice>
          Precisa de uma cópia completa de tudo (para guardar ou trocar de sistema)? Use “Baixar
          todos os dados” em Privacidade e dados.
        </Notice>
      )}
      {chosen && <ExportReportSheet item={chosen} open={isOpen} onClose={() => setOpen(false)} />}
    </>
  );
}

/**
 * A report that isn't allowed stays in the list, disabled, with the reason in place of its
 * description. This way users learn that it exists and that they lack a permission.
 */
function ReportRow({ report, onOpen }: { report: ExportType; onOpen: () => void }) {
  const { label, description, allowed } = report;
  return (
    <ListItem
      leading={<Table className={allowed ? 'text-ink-2' : undefined} />}
      title={label}
      subtitle={
        <span className="whitespace-normal">
          {allowed ? description : 'Você não tem permissão para este relatório.'}
        </span>
      }
      disabled={!allowed}
      chevron={allowed}
      onClick={onOpen}
      // Not dimmed like other disabled items, because the text says why the report isn't available.
      className="disabled:text-ink-3 disabled:opacity-100"
    />
  );
}
