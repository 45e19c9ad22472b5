import { IconButton, type IconButtonProps } from '@torvi/ui';
import { useNavigate } from 'react-router';
import ArrowLeft from '~icons/ph/arrow-left';

interface BackButtonProps {
  /** Path to open. A boolean: the previous page in the history. */
  to: string | boolean;
  variant: IconButtonProps['variant'];
}

export function BackButton({ to, variant }: BackButtonProps) {
  const navigate = useNavigate();
  return (
    <IconButton
      variant={variant}
      aria-label="Voltar"
      onClick={() => (typeof to === 'string' ? navigate(to) : navigate(-1))}
    >
      <ArrowLeft />
    </IconButton>
  );
}
