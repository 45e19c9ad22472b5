/*
 * Shows badges, cards, list rows, loading skeletons and empty states with fixed sample content.
 * `Cards` keeps no state, and its row handlers do nothing; they are there so that the rows are
 * given a click handler. Badges come from the `badges` table, drawn once at the default size and
 * once small. The sample picture is an SVG inside a data URL, encoded because a bare `#` in its
 * colours would start the URL's fragment and cut the picture off.
 */
import {
  Avatar,
  Badge,
  type BadgeTone,
  Button,
  Card,
  CardBody,
  CardHeader,
  EmptyState,
  Highlight,
  IlloOpenBox,
  InsightCard,
  Kbd,
  ListGroup,
  ListItem,
  ListSkeleton,
  NewBadge,
  PriceTag,
  ReportSkeleton,
  SectionTitle,
  Thumbnail,
} from '@torvi/ui';
import Coins from '~icons/ph/coins-fill';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import { Samples } from '../Samples.tsx';

/**
 * Used as the section's heading by the gallery page, which expects this name next to the default
 * export.
 */
export const title = 'Cartões, etiquetas e listas';

/**
 * Typed by `BadgeTone`, so a tone added to the library must get a text here before the types pass.
 * Both badge rows follow the order of these keys. Quoted keys are the ones with a hyphen, which
 * can't stand bare in an object.
 */
const badges: Record<BadgeTone, string> = {
  neutral: 'Inativo',
  primary: 'Pronto',
  success: 'Concluído',
  warning: 'Novo pedido',
  danger: 'Cancelado',
  info: 'Em preparação',
  solid: 'Publicado',
  'warning-solid': 'Importante',
  'danger-solid': 'Urgente',
  new: 'Condicional',
  accent: 'Novidade',
  gold: 'Destaque',
  dark: 'PDV',
  outline: 'Motoboy',
};
/**
 * Tones shown with a dot in the first row; the small badges in the second row get none. The list
 * is inferred as `string[]`, so `includes` accepts the keys from `Object.entries` without a cast.
 * The price is that a misspelt tone here passes the type check and merely leaves its badge without
 * a dot.
 */
const tonesWithDot = ['success', 'warning', 'info'];

/** Picture of a white product on a white background. Only the thumbnail's inner border shows where it ends. */
const whitePicture = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48"><path fill="#fff" d="M0 0h48v48H0z"/><path fill="#b9a7ee" d="M14 12h6c1 5 7 5 8 0h6v10l3 4v10H11V26l3-4z"/></svg>',
)}`;

export default function Cards() {
  // Prices are whole cents: `69_90` is the number 6990. The elastic band kit also has `oldCents`,
  // 4990 against a current 3990, to show a price tag with a former price. The thumbnails come with
  // and without `src`, so the row with a picture can be compared with the one that has only a
  // name. The two empty states differ as well: a compact one with an illustration and a single
  // action, and a full one with an icon and two actions.
  return (
    <>
      <Samples>
        {Object.entries(badges).map(([tone, text]) => (
          <Badge key={tone} tone={tone as BadgeTone} dot={tonesWithDot.includes(tone)}>
            {text}
          </Badge>
        ))}
      </Samples>
      <Samples>
        {Object.entries(badges).map(([tone, text]) => (
          <Badge key={tone} tone={tone as BadgeTone} size="sm">
            {text}
          </Badge>
        ))}
        <NewBadge />
        <span>
          <Kbd>Ctrl</Kbd> <Kbd>K</Kbd>
        </span>
        <span className="text-heading font-semibold">
          Bom dia, <Highlight>Equipe</Highlight>
        </span>
      </Samples>

      <div className="grid gap-4 lg:grid-cols-3">
        <Card>
          <CardHeader
            eyebrow="Entrega"
            title="Dados do cliente"
            subtitle="Aparecem no recibo."
            action={<Button variant="link">Editar</Button>}
          />
          <CardBody>Padaria Central, Rua das Flores, 120.</CardBody>
        </Card>
        <Card interactive>
          <CardBody>Um cartão que se toca: sobe sob o cursor e afunda ao apertar.</CardBody>
        </Card>
        <InsightCard
          eyebrow="Capital parado"
          icon={<Coins />}
          title={
            <>
              <Highlight>R$ 1.280,00</Highlight> estão em <Highlight>11 peças</Highlight> sem venda.
            </>
          }
          action={
            <Button variant="on-dark" size="sm">
              Ver detalhes
            </Button>
          }
        >
          Uma promoção curta costuma bastar.
        </InsightCard>
      </div>

      <div className="grid items-start gap-4 lg:grid-cols-[2fr_1fr_1fr]">
        <div className="grid gap-3">
          <SectionTitle action={<Button variant="link">Ver todos</Button>}>Lista</SectionTitle>
          <ListGroup inset>
            <ListItem
              leading={<Avatar name="Padaria Central" size={44} />}
              title="Padaria Central"
              subtitle="3 compras · última há 12 dias"
              onClick={() => {}}
            />
            <ListItem
              leading={<Thumbnail name="Top nadador" src={whitePicture} size={44} />}
              title="Top nadador"
              badge={<NewBadge />}
              subtitle="Tops · 12 variações"
              trailing={<PriceTag cents={69_90} className="text-ink" />}
              onClick={() => {}}
            />
            <ListItem
              leading={<Thumbnail name="Faixa elástica kit 3" size={44} />}
              title="Faixa elástica kit 3"
              subtitle="Acessórios"
              trailing={<PriceTag cents={39_90} oldCents={49_90} className="text-ink" />}
              onClick={() => {}}
            />
          </ListGroup>
        </div>
        <div className="grid gap-3">
          <SectionTitle>Carregando</SectionTitle>
          <Card>
            <ListSkeleton rows={4} />
          </Card>
          <ReportSkeleton tiles={2} />
        </div>
        <div className="grid gap-3">
          <SectionTitle>Vazio</SectionTitle>
          <Card>
            <EmptyState
              compact
              illustration={<IlloOpenBox />}
              title="Nenhum produto encontrado"
              description="Não há produtos nesta categoria."
              actions={
                <Button variant="outline" size="sm">
                  Limpar filtros
                </Button>
              }
            />
          </Card>
        </div>
      </div>
      <Card>
        <EmptyState
          icon={<MagnifyingGlass />}
          title="Nada com esse nome"
          description="Confira a grafia ou busque pelo código de barras."
          actions={
            <>
              <Button>Cadastrar produto</Button>
              <Button variant="ghost">Limpar busca</Button>
            </>
          }
        />
      </Card>
    </>
  );
}
