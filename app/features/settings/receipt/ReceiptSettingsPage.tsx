/*
 * Lets a shop set up its printed receipt and shows the outcome while editing. The form from
 * useSettingsSection goes to the cards, which write to it; each change renders the page again and
 * hands the new form.values to the preview, so it shows edits before they are saved. The preview
 * sits beside the form on desktop and in a sheet elsewhere. The test print copies its content from
 * that same preview through a ref, so it can run only while the preview is mounted.
 */
import { maxRemarkLength, type PaperWidth, type ReceiptSettings } from '@torvi/contracts';
import {
  Button,
  OptionCards,
  SectionTitle,
  SegmentedControl,
  Sheet,
  SwitchRow,
  toast,
  useIsDesktop,
} from '@torvi/ui';
import { useRef, useState } from 'react';
import { takeErrorMessage } from '#core/api/errors.ts';
import { CountedField } from '#core/form/CountedField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { desktopBridge } from '#core/platform/shells.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingRow } from '#core/settings/SettingRow.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';
import { useSettingsSection } from '#core/settings/useSettingsSection.ts';
import Eye from '~icons/ph/eye';
import ListChecks from '~icons/ph/list-checks-fill';
import Printer from '~icons/ph/printer';
import PrinterFill from '~icons/ph/printer-fill';
import Receipt from '~icons/ph/receipt-fill';
import TextAlignLeft from '~icons/ph/text-align-left-fill';
import { printTestReceipt } from './printTestReceipt.ts';
import { ReceiptSample } from './ReceiptSample.tsx';

/**
 * PaperWidth makes the compiler reject a value it doesn't know, but it won't notice one that is
 * missing here. The chosen value sizes the preview and also selects the page rule of the test
 * print.
 */
const papers: { value: PaperWidth; label: string; description: string }[] = [
  { value: '58mm', label: '58 mm', description: 'Térmica pequena (bobina estreita)' },
  { value: '80mm', label: '80 mm', description: 'Térmica padrão de balcão' },
  { value: 'a4', label: 'A4', description: 'Impressora comum ou PDF' },
];

export function ReceiptSettingsPage() {
  // state is spread into SettingsScaffold before the page's own props, so a prop written after it
  // wins over one of the same name.
  const { form, state } = useSettingsSection('receipt');
  const isDesktop = useIsDesktop();
  const [isPreviewOpen, setPreviewOpen] = useState(false);
  // Null for as long as the preview isn't mounted, which printTest uses as its test.
  const sample = useRef<HTMLDivElement>(null);
  // One element for two places: the aside takes it when isDesktop is true, the sheet when it is
  // false. As the two conditions exclude each other, the ref never has two receipts competing for
  // it.
  const preview = <ReceiptSample settings={form.values} ref={sample} />;

  // Serves both the button in the printing card and the one in the sheet's footer. It passes on
  // the sample and the paper width, but not the number of copies.
  function printTest() {
    // Without a mounted preview there is no markup to copy, so this press opens the sheet instead
    // of printing. Once the receipt is there, the button in the footer finds the ref filled and
    // prints.
    if (!sample.current) return setPreviewOpen(true);
    // Not awaited, so the catch is what keeps a failed print from ending as an unhandled
    // rejection.
    printTestReceipt(sample.current, form.values.paperWidth).catch((failure) =>
      toast.error(`Não foi possível imprimir: ${takeErrorMessage(failure)}`),
    );
    // Runs right after the print is started, not when it is finished; if printing fails later, the
    // error toast comes in addition to this one.
    toast('Enviando recibo de teste para a impressora...');
  }

  return (
    <>
      <SettingsScaffold
        {...state}
        title="Meu recibo"
        description="Papel, textos e o que aparece no recibo de cada venda. A prévia muda na hora."
        actions={
          !isDesktop && (
            <HeaderAction icon={<Eye />} label="Ver prévia" onClick={() => setPreviewOpen(true)} />
          )
        }
        asideLabel="Prévia do recibo"
        aside={
          isDesktop && (
            <>
              <SectionTitle>Prévia ao vivo</SectionTitle>
              {preview}
            </>
          )
        }
      >
        <SettingsCard
          icon={<Receipt />}
          title="Papel"
          description="Escolha conforme a sua impressora."
        >
          <OptionCards
            aria-label="Papel"
            columns={3}
            {...form.value('paperWidth')}
            options={papers}
          />
          {!isDesktop && (
            <Button variant="soft" block leftIcon={<Eye />} onClick={() => setPreviewOpen(true)}>
              Ver prévia do recibo
            </Button>
          )}
        </SettingsCard>
        <TextsCard form={form} />
        <ContentCard form={form} />
        <PrintingCard form={form} onTest={printTest} />
      </SettingsScaffold>

      {!isDesktop && (
        <Sheet
          open={isPreviewOpen}
          onOpenChange={setPreviewOpen}
          title="Prévia do recibo"
          description="Atualiza na hora conforme você muda as opções."
          footer={
            <Button size="lg" block leftIcon={<Printer />} onClick={printTest}>
              Imprimir teste
            </Button>
          }
        >
          {preview}
        </Sheet>
      )}
    </>
  );
}

interface ReceiptCardProps {
  form: Form<ReceiptSettings>;
}

function TextsCard({ form }: ReceiptCardProps) {
  return (
    <SettingsCard
      icon={<TextAlignLeft />}
      title="Textos"
      description="Uma mensagem no topo e outra no final do recibo."
    >
      <CountedField
        form={form}
        name="headerText"
        label="Cabeçalho"
        maxLength={maxRemarkLength}
        rows={2}
        hint="Ex.: slogan, horário de funcionamento, Instagram."
        placeholder="Ex.: Moda fitness que acompanha seu ritmo"
      />
      <CountedField
        form={form}
        name="footerText"
        label="Rodapé"
        maxLength={maxRemarkLength}
        rows={3}
        hint="Ex.: política de trocas, agradecimento."
        placeholder="Ex.: Trocas em até 7 dias com a etiqueta."
      />
    </SettingsCard>
  );
}

/**
 * Each switch writes a single boolean of the form under the name in its row.
 */
function ContentCard({ form }: ReceiptCardProps) {
  // The logo's address only selects the text below its switch; showLogo can be changed even while
  // the store has no logo.
  const { logoUrl } = useMe().company;
  const logoText = logoUrl
    ? 'Sai em preto e branco nas impressoras térmicas.'
    : 'Envie a logo em Dados da loja.';
  // "as const" keeps each name a literal type. With plain strings, form.values[name] would no
  // longer be known to be one of the boolean settings.
  const rows = [
    { name: 'showLogo', title: 'Logo da loja', description: logoText },
    { name: 'showDocument', title: 'CNPJ/CPF e razão social' },
    { name: 'showAddress', title: 'Endereço' },
    { name: 'showPhone', title: 'Telefone' },
    { name: 'showCustomer', title: 'Nome do cliente' },
    { name: 'showSeller', title: 'Nome do vendedor' },
  ] as const;
  return (
    <SettingsCard icon={<ListChecks />} title="O que mostrar" flush>
      {rows.map(({ name, ...row }) => (
        <SwitchRow
          key={name}
          {...row}
          checked={form.values[name]}
          onCheckedChange={(checked) => form.set({ [name]: checked })}
        />
      ))}
    </SettingsCard>
  );
}

/**
 * Whether the desktop bridge offers printHtml changes only the descriptions here. Both settings
 * stay editable in a browser too.
 */
function PrintingCard({ form, onTest }: ReceiptCardProps & { onTest: () => void }) {
  // copies is a number in the form, while the segmented control works with strings: 2 is shown as
  // '2', and choosing '3' stores Number('3'), which is 3.
  const { autoPrint, copies } = form.values;
  return (
    <SettingsCard icon={<PrinterFill />} title="Impressão" flush>
      <SwitchRow
        title="Imprimir automaticamente"
        description={
          desktopBridge?.printHtml
            ? 'Ao finalizar a venda, o recibo vai direto para a impressora (ideal no computador do caixa).'
            : 'Só funciona no aplicativo para computador. Aqui no navegador, toque em “Imprimir” depois da venda.'
        }
        checked={autoPrint}
        onCheckedChange={(checked) => form.set({ autoPrint: checked })}
      />
      <SettingRow
        title="Cópias"
        description={
          desktopBridge?.printHtml
            ? 'Quantas vias imprimir em cada venda.'
            : 'No navegador, escolha quantas vias na janela de impressão.'
        }
      >
        {(control) => (
          <SegmentedControl
            {...control}
            value={String(copies)}
            onChange={(count) => form.set({ copies: Number(count) })}
            options={['1', '2', '3'].map((count) => ({ value: count, label: count }))}
          />
        )}
      </SettingRow>
      <div className="px-4 py-3 sm:px-5">
        <Button variant="soft" size="sm" leftIcon={<Printer />} onClick={onTest}>
          Imprimir recibo de teste
        </Button>
      </div>
    </SettingsCard>
  );
}
