import {
  formatCep,
  formatRelativeTime,
  joined,
  normalizeCep,
  type ShippingOrigin,
  type StatusTone,
} from '@torvi/contracts';
import { Button, buttonClasses, IconTile, Notice, Skeleton, toast } from '@torvi/ui';
import { Link } from 'react-router';
import { useNow } from '#core/browser/useNow.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Crosshair from '~icons/ph/crosshair';
import MapPin from '~icons/ph/map-pin-fill';
import { useGeocodeStore } from '../api/shipping.ts';

interface LocationState {
  tone: StatusTone;
  title: string;
  text: string;
}

const found: LocationState = {
  tone: 'success',
  title: 'Localizada pela rua',
  text: 'A distância da entrega própria e as regras por raio usam a posição da loja.',
};
const roughlyFound: LocationState = {
  tone: 'warning',
  title: 'Localizada só pela cidade',
  text: 'A distância fica aproximada e as regras por raio não valem. Confira o CEP e o número do endereço.',
};
const notFound: LocationState = {
  tone: 'danger',
  title: 'Não localizada',
  text: 'Sem a posição da loja, a entrega por distância fica a combinar. Confira o CEP e tente de novo.',
};
const states = { street: found, city: roughlyFound, state: notFound, none: notFound };

interface StoreLocationCardProps {
  origin: ShippingOrigin | undefined;
  isLoading: boolean;
  onLocated: (origin: ShippingOrigin) => void;
}

/** Shows how precisely the store was located on the map. All delivery distances start at this location. */
export function StoreLocationCard({ origin, isLoading, onLocated }: StoreLocationCardProps) {
  const { zipCode, street, number, district, city, state } = useMe().company;
  const canLocate = usePermission('settings.manage');
  const geocode = useGeocodeStore();

  const locate = () =>
    geocode.mutate(undefined, {
      onSuccess({ message, ...located }) {
        onLocated(located);
        toast[located.precision === 'street' ? 'success' : 'warning'](message);
      },
    });

  const streetLine = joined(', ', [street, street && number]);
  const cityLine = joined('/', [city, city && state]);
  const address = joined(' · ', [streetLine, district, cityLine]);

  return (
    <SettingsCard
      id="localizacao"
      title="Localização da loja"
      description="Ponto de partida da entrega própria e dos Correios."
    >
      {normalizeCep(zipCode) === null ? (
        <Notice
          tone="warning"
          title="Cadastre o CEP da loja"
          action={
            <Link
              to={paths.storeSettings}
              className={buttonClasses({ variant: 'outline', size: 'sm' })}
            >
              Completar o endereço
            </Link>
          }
        >
          Sem o CEP, o Torvi não calcula distância nem Correios. Preencha o endereço em Dados da
          loja.
        </Notice>
      ) : (
        <>
          <div className="text-label">
            <p>{address || 'Endereço sem rua cadastrada'}</p>
            <p className="text-ink-3">
              CEP {formatCep(zipCode)} ·{' '}
              <TextLink to={paths.storeSettings}>Editar endereço</TextLink>
            </p>
          </div>
          <div className="border-line border-t pt-4">
            <LocationStatus origin={origin} isLoading={isLoading} />
          </div>
          {canLocate && (
            <Button
              variant="outline"
              leftIcon={<Crosshair />}
              loading={geocode.isPending}
              onClick={locate}
            >
              Localizar minha loja agora
            </Button>
          )}
        </>
      )}
    </SettingsCard>
  );
}

function LocationStatus({
  origin,
  isLoading,
}: Pick<StoreLocationCardProps, 'origin' | 'isLoading'>) {
  const { timezone } = useMe().company;
  const now = useNow();
  if (!origin && isLoading) {
    return (
      <div role="status" aria-label="Conferindo a localização" className="grid gap-2">
        <Skeleton className="h-4 w-1/2" />
        <Skeleton className="h-3.5" />
      </div>
    );
  }
  if (!origin) {
    return (
      <p className="text-ink-2 text-label">Toque em localizar para conferir a posição da loja.</p>
    );
  }
  const { tone, title, text } = states[origin.precision];
  return (
    <div aria-live="polite" className="flex gap-3">
      <IconTile tone={tone} className="size-9 shrink-0 rounded-lg">
        <MapPin />
      </IconTile>
      <div className="min-w-0 text-label">
        <p className="font-semibold">{title}</p>
        <p className="text-caption text-ink-2">
          {text}
          {origin.geocodedAt &&
            ` Conferida ${formatRelativeTime(origin.geocodedAt, now, timezone)}.`}
        </p>
      </div>
    </div>
  );
}
