/*
 * Tells the user that the AI assistant is down for now and that products can still be entered by
 * hand. It holds no state: its button and the sheet both report closing through `onOpenChange`.
 */
import { Button, Sheet } from '@torvi/ui';

interface AiUnavailableSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

export function AiUnavailableSheet({ open, onOpenChange }: AiUnavailableSheetProps) {
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="IA indisponível no momento"
      description="O assistente que cria o cadastro a partir de uma foto está temporariamente fora do ar. Você pode cadastrar normalmente e tentar de novo mais tarde."
      footer={
        <Button variant="outline" onClick={() => onOpenChange(false)}>
          Entendi
        </Button>
      }
    />
  );
}
