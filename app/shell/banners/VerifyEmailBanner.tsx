import { useMutation } from '@tanstack/react-query';
import { api } from '#core/api/client.ts';
import EnvelopeSimple from '~icons/ph/envelope-simple-fill';
import { Banner, bannerLinkClasses } from './Banner.tsx';

interface VerifyEmailBannerProps {
  email: string;
  onClose: () => void;
}

export function VerifyEmailBanner({ email, onClose }: VerifyEmailBannerProps) {
  const resend = useMutation({
    mutationFn: () => api.post('/auth/resend-verification'),
    meta: { failsUnheard: true }, // No toast is needed: the banner stays open, so the user can try again.
    onSuccess: onClose,
  });
  return (
    <Banner tone="info" icon={<EnvelopeSimple />} onClose={onClose}>
      Confirme seu e-mail ({email}) para proteger sua conta.{' '}
      <button
        type="button"
        className={bannerLinkClasses}
        disabled={resend.isPending}
        onClick={() => resend.mutate()}
      >
        Reenviar link
      </button>
    </Banner>
  );
}
