/*
 * Demonstrates a menu, a tooltip, toasts, a confirmation and two sheets, one of which opens from
 * inside the other. The first row of samples opens things by setting local state or by asking for
 * a confirmation, and the second row calls `toast` directly. Both sheets are controlled: they show
 * what `open` and `isSecondOpen` say, and report changes through `onOpenChange`. The choices have
 * no effect beyond a toast or a short text on the page.
 */
import {
  ActionMenu,
  Button,
  IconButton,
  InputField,
  Sheet,
  Tooltip,
  toast,
  useConfirm,
} from '@torvi/ui';
import { useState } from 'react';
import CopySimple from '~icons/ph/copy-simple';
import DotsThree from '~icons/ph/dots-three-bold';
import PencilSimple from '~icons/ph/pencil-simple';
import Trash from '~icons/ph/trash';
import { Samples } from '../Samples.tsx';

export const title = 'Janelas, menus e avisos';

export default function Overlays() {
  const [open, setOpen] = useState(false);
  // Goes to the first sheet as `modalLocked`. Only the "Abrir janela travada" button sets it, and
  // each open change reported by that sheet clears it.
  const [isLocked, setLocked] = useState(false);
  // Separate from `open`, so that closing the second sheet leaves the first one as it was.
  const [isSecondOpen, setSecondOpen] = useState(false);
  const [answer, setAnswer] = useState('');
  const confirm = useConfirm();

  // Waits for the user's answer before it changes anything, so the text of an earlier answer stays
  // visible while the question is open.
  async function empty() {
    const isConfirmed = await confirm({
      title: 'Esvaziar carrinho?',
      description: 'Todos os itens desta venda serão removidos.',
      confirmLabel: 'Esvaziar',
      tone: 'danger',
    });
    // A truthy answer shows "Esvaziado", a falsy one "Mantido".
    setAnswer(isConfirmed ? 'Esvaziado' : 'Mantido');
  }

  // One element, rendered both on the page and inside the first sheet, to show the menu in each
  // setting. React mounts each place as its own instance, so the two menus share no state.
  const menu = (
    <ActionMenu
      label="Mais ações"
      trigger={
        <IconButton>
          <DotsThree />
        </IconButton>
      }
      items={[
        { label: 'Editar', icon: <PencilSimple />, shortcut: 'E', onSelect: () => toast('Editar') },
        { label: 'Duplicar', icon: <CopySimple />, onSelect: () => toast('Duplicar') },
        { label: 'Arquivar', disabled: true, onSelect: () => {} },
        'separator',
        { label: 'Excluir', icon: <Trash />, tone: 'danger', onSelect: () => toast('Excluir') },
      ]}
    />
  );

  return (
    <>
      <Samples>
        <Button variant="outline" onClick={() => setOpen(true)}>
          Abrir janela
        </Button>
        <Button
          variant="outline"
          onClick={() => {
            // React batches both updates of this handler into one render, so the sheet is already
            // locked in the render that opens it.
            setLocked(true);
            setOpen(true);
          }}
        >
          Abrir janela travada
        </Button>
        <Button variant="danger-soft" onClick={empty}>
          Esvaziar carrinho
        </Button>
        <output>{answer}</output>
        {menu}
        <Tooltip content="Ler código com a câmera">
          <Button variant="ghost">Dica</Button>
        </Tooltip>
      </Samples>
      <Samples>
        {(['success', 'error', 'warning', 'info'] as const).map((kind) => (
          <Button
            key={kind}
            variant="soft"
            size="sm"
            onClick={() =>
              toast[kind]('Venda concluída', { description: '#0419 · troco R$ 21,36' })
            }
          >
            {kind}
          </Button>
        ))}
        <Button
          variant="soft"
          size="sm"
          onClick={() =>
            toast('Item removido', {
              description: '1x Meia cano médio',
              duration: Number.POSITIVE_INFINITY,
              action: { label: 'Desfazer', onClick: () => toast.success('De volta') },
            })
          }
        >
          com ação
        </Button>
      </Samples>
      <Sheet
        open={open}
        onOpenChange={(next) => {
          // The lock ends with the opening it was set for. If it stayed set, the plain "Abrir
          // janela" button, which sets only `open`, would open a locked sheet the next time.
          setOpen(next);
          setLocked(false);
        }}
        modalLocked={isLocked}
        title="Cadastro rápido"
        description="Só nome e preço. Complete fotos, estoque e variações depois."
        footer={
          <Button onClick={() => toast.success('Produto adicionado')}>Adicionar produto</Button>
        }
      >
        <div className="grid gap-4">
          <InputField label="Nome do produto" required />
          <Samples>
            {menu}
            <Button variant="link" onClick={() => setSecondOpen(true)}>
              Mais detalhes
            </Button>
          </Samples>
        </div>
      </Sheet>
      <Sheet open={isSecondOpen} onOpenChange={setSecondOpen} title="Mais detalhes" size="sm">
        Uma janela sobre a outra.
      </Sheet>
    </>
  );
}
