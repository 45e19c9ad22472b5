/*
 * Shows the button components in three rows: each `Button` variant with a caption, then sizes and
 * states, then icon buttons with their variants, sizes and badges. The first row is driven by the
 * `variants` table, whose keys serve as prop value, React key and caption at once. Nothing here
 * holds state or handles clicks.
 */
import { Button, type ButtonVariant, IconButton, Spinner, ToolbarButton } from '@torvi/ui';
import Bell from '~icons/ph/bell';
import PencilSimple from '~icons/ph/pencil-simple';
import Plus from '~icons/ph/plus-bold';
import { Sample, Samples } from '../Samples.tsx';

/**
 * The gallery page reads this export by name for the section heading and takes the default export
 * as the section's body, so both must stay.
 */
export const title = 'Botões';

/**
 * Typed by `ButtonVariant`, so a variant added to the library fails the type check here until it
 * gets a text. The order of the keys is the order on the page.
 */
const variants: Record<ButtonVariant, string> = {
  primary: 'Concluir venda',
  secondary: 'Cadastrar produto',
  soft: 'Registrar pagamento',
  outline: 'Cancelar',
  ghost: 'Voltar',
  danger: 'Excluir',
  'danger-soft': 'Cancelar pedido',
  'danger-ghost': 'Remover',
  dark: 'Nova venda',
  'on-dark': 'Ver detalhes',
  accent: 'Cobrar',
  link: 'Esqueci minha senha',
};

export default function Buttons() {
  // `Object.entries` widens the keys to `string`, hence the cast back to `ButtonVariant`.
  return (
    <>
      <Samples>
        {Object.entries(variants).map(([variant, text]) => (
          <Sample key={variant} name={variant}>
            <div className={variant === 'on-dark' ? 'rounded-xl bg-dark p-2' : undefined}>
              <Button
                variant={variant as ButtonVariant}
                leftIcon={variant === 'dark' ? <Plus /> : undefined}
              >
                {text}
              </Button>
            </div>
          </Sample>
        ))}
      </Samples>
      <Samples>
        <Button size="sm">Pequeno 36</Button>
        <Button>Médio 44</Button>
        <Button size="lg">Grande 48</Button>
        <Button size="xl">Maior 56</Button>
        <Button loading>Salvando</Button>
        <Button disabled>Desligado</Button>
        <Spinner className="text-primary" />
      </Samples>
      <Samples>
        {(['ghost', 'soft', 'primary', 'outline', 'danger', 'accent'] as const).map((variant) => (
          <IconButton key={variant} variant={variant} aria-label={variant}>
            <PencilSimple />
          </IconButton>
        ))}
        <span className="rounded-full bg-dark">
          <IconButton variant="on-dark" aria-label="on-dark">
            <PencilSimple />
          </IconButton>
        </span>
        {(['sm', 'md', 'lg'] as const).map((size) => (
          <IconButton key={size} size={size} variant="outline" aria-label={size}>
            <Plus />
          </IconButton>
        ))}
        {[5, 120, true].map((badge) => (
          <IconButton key={String(badge)} badge={badge} aria-label="Notificações">
            <Bell />
          </IconButton>
        ))}
        <ToolbarButton icon={<PencilSimple />} label="Filtrar e ordenar" badge={2} />
      </Samples>
    </>
  );
}
