/*
 * Shows a sheet with two tabs, one for the explanation and one for the reference prices. It keeps
 * no state: the parent owns both the open flag and the tab, and changes to them go back through
 * the two callbacks.
 */
import { Button, Sheet, Tabs, TabsPanel } from '@torvi/ui';
import { HowItWorks } from './HowItWorks.tsx';
import { ReferenceTable } from './ReferenceTable.tsx';

/**
 * These values tie the tab list to its panels: each one appears once in `tabs` and once as a
 * `TabsPanel` value.
 */
export type PostTab = 'como' | 'tabela';

interface PostSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  tab: PostTab;
  onTabChange: (tab: PostTab) => void;
}

/** Explains how postal prices are estimated, and shows the price table behind them. */
export function PostSheet({ tab, onTabChange, ...sheet }: PostSheetProps) {
  // `sheet` holds what is left of the props, `open` and `onOpenChange`. The footer button calls
  // the same `onOpenChange` that the sheet receives.
  return (
    <Sheet
      {...sheet}
      size="lg"
      title="Frete dos Correios"
      description="Como o Torvi estima o PAC e o SEDEX."
      footer={
        <Button variant="outline" size="lg" block onClick={() => sheet.onOpenChange(false)}>
          Fechar
        </Button>
      }
    >
      <Tabs
        className="[&>[role=tabpanel]]:pt-4"
        value={tab}
        onValueChange={onTabChange}
        tabs={[
          { value: 'como', label: 'Como calculamos' },
          { value: 'tabela', label: 'Tabela de referência' },
        ]}
      >
        <TabsPanel value="como">
          <HowItWorks />
        </TabsPanel>
        <TabsPanel value="tabela">
          <ReferenceTable />
        </TabsPanel>
      </Tabs>
    </Sheet>
  );
}
