import { Sheet } from '@torvi/ui';
import { StoreList } from './StoreList.tsx';

interface SwitchStoreDialogProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

export function SwitchStoreDialog({ open, onOpenChange }: SwitchStoreDialogProps) {
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Trocar de loja"
      description="Escolha a loja que deseja abrir."
    >
      <StoreList showRoles onChoose={() => onOpenChange(false)} />
    </Sheet>
  );
}
