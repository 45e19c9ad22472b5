import { useMutation } from '@tanstack/react-query';
import {
  type FeedbackInput,
  type FeedbackType,
  maxFeedbackLength,
  maxPageUrlLength,
} from '@torvi/contracts';
import { Button, Form, OptionCards, toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { appName } from '#core/platform/settings.ts';
import ChatCircleText from '~icons/ph/chat-circle-text-fill';
import PaperPlaneTilt from '~icons/ph/paper-plane-tilt';
import { HelpNotice } from './HelpNotice.tsx';
import { HelpSection } from './HelpSection.tsx';
import { hasSupport } from './support.ts';

const types: { value: FeedbackType; label: string; description: string }[] = [
  { value: 'bug', label: 'Relatar problema', description: 'Algo não funcionou' },
  { value: 'idea', label: 'Sugestão', description: 'Ideia para melhorar' },
  { value: 'question', label: 'Dúvida', description: 'Não sei como fazer' },
  { value: 'other', label: 'Outro assunto', description: 'Elogio, crítica...' },
];

const problemTexts = {
  hint: 'Conte o que você fez, o que esperava e o que aconteceu. Enviamos junto a tela em que você está.',
  placeholder: 'Ex.: ao finalizar uma venda no Pix, o recibo não abriu...',
};
const otherTexts = {
  hint: 'Quanto mais detalhes, melhor.',
  placeholder: 'Ex.: seria ótimo poder...',
};

const minLength = 5;

export function FeedbackForm() {
  const form = useForm<{ type: FeedbackType; text: string }>(() => ({ type: 'idea', text: '' }));
  const { type, text } = form.values;
  const send = useMutation({
    mutationFn: (feedback: FeedbackInput) =>
      api.post<{ message?: string } | undefined>('/feedback', feedback),
    onSuccess(answer) {
      toast.success(answer?.message || 'Recebemos sua mensagem. Obrigado!');
      form.set({ text: '' });
    },
  });

  const message = text.trim();
  const canSend = message.length >= minLength;
  const { hint, placeholder } = type === 'bug' ? problemTexts : otherTexts;

  const submit = () =>
    send.mutate({ type, message, pageUrl: location.href.slice(0, maxPageUrlLength) });

  return (
    <HelpSection
      id="sugestao"
      icon={<ChatCircleText />}
      title="Enviar sugestão ou relatar problema"
    >
      {send.isSuccess ? (
        <>
          <HelpNotice>Mensagem enviada! A equipe do {appName} lê todas.</HelpNotice>
          <Button variant="outline" onClick={send.reset} className="justify-self-start">
            Enviar outra
          </Button>
        </>
      ) : (
        <Form onSubmit={form.submit(submit)} isSending={send.isPending}>
          <OptionCards aria-label="Tipo de mensagem" {...form.value('type')} options={types} />
          <TextField
            form={form}
            name="text"
            label="Sua mensagem"
            hint={hint}
            rows={4}
            maxLength={maxFeedbackLength}
            placeholder={placeholder}
          />
          <Button
            type="submit"
            // If there is a support contact, its button is the main one of the page.
            variant={hasSupport ? 'soft' : 'primary'}
            leftIcon={<PaperPlaneTilt />}
            loading={send.isPending}
            disabled={!canSend}
            className="sm:justify-self-start"
          >
            Enviar mensagem
          </Button>
        </Form>
      )}
    </HelpSection>
  );
}
