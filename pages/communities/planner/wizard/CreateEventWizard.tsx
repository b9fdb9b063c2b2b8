import { type SubmitEvent, useEffect, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { failure, type ServiceError } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { DialogFrame } from '#ui/layers/DialogFrame.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { validateEventInput } from '../../events/eventInput.ts';
import { communityStore } from '../../joined/communityStore.ts';
import { BasicsStep, CoverStep, DetailsStep } from './ContentSteps.tsx';
import { EventPreview } from './EventPreview.tsx';
import { type EventDraft, emptyEventDraft, placeDraft, toEventInput } from './eventDraft.ts';
import { AudienceStep, CapacityStep } from './PeopleSteps.tsx';
import { LocationStep, ScheduleStep } from './PlaceSteps.tsx';
import { ReviewStep } from './ReviewStep.tsx';
import { storeEvent } from './storeEvent.ts';
import { unfinishedEvent } from './unfinishedEvent.ts';
import { useJoined } from './useJoined.ts';
import './CreateEventWizard.css';

/** Each with the fields that it answers for. */
const steps = [
  { name: 'basics', Fields: BasicsStep, fields: ['title'] },
  { name: 'schedule', Fields: ScheduleStep, fields: ['startsAt', 'endsAt'] },
  { name: 'location', Fields: LocationStep, fields: ['locationData.venueName', 'externalMeetingUrl'] },
  { name: 'audience', Fields: AudienceStep, fields: [] },
  { name: 'capacity', Fields: CapacityStep, fields: ['capacity'] },
  { name: 'details', Fields: DetailsStep, fields: [] },
  { name: 'cover', Fields: CoverStep, fields: [] },
  { name: 'review', Fields: ReviewStep, fields: [] },
] as const;

interface CreateEventWizardProps {
  /** Where the person comes from to plan it. */
  communityId?: string | undefined;
  /** All filled in already: it only has to be looked over. */
  filledIn?: EventDraft;
  onCreated(event: CommunityEvent): void;
  onClose(): void;
}

/** Whoever goes on writes on. The last step has nothing to fill in. */
const beginAtField = (page: HTMLElement | null) =>
  page
    ?.querySelector<HTMLElement>('input:not([type="file"], [aria-hidden]), textarea, button, [aria-checked="true"]')
    ?.focus();

/** Plans an event step by step. What was typed stays until it is stored or the person begins anew. */
export function CreateEventWizard({ communityId, filledIn, onCreated, onClose }: CreateEventWizardProps) {
  const { t } = useTranslation('events');
  const shell = useShell();
  const texts = useUiTexts();
  const explain = useCoreSocialError();
  const joined = useJoined();
  const areKnown = useStoreValue(shell.use(communityStore).listStatus) === 'ready';
  const unfinished = shell.use(unfinishedEvent);
  const [begun, setBegun] = useState(() => (filledIn ? undefined : unfinished.read()));
  const [written, setWritten] = useState(() => filledIn ?? begun?.draft ?? emptyEventDraft());
  const place = (last: EventDraft) => placeDraft(last, joined, communityId);
  const draft = place(written);
  const [isTouched, setTouched] = useState(false);
  const [step, setStep] = useState(filledIn ? steps.length - 1 : (begun?.step ?? 0));
  const [refusal, setRefusal] = useState<ServiceError>();
  const [busy, setBusy] = useState<'draft' | 'published'>();
  const { name, Fields, fields } = steps[step]!;
  const isLast = step === steps.length - 1;
  // A plain event needs a name and a time. Whoever is in several communities, or may be, also says for which of them it is.
  const enough = draft.communityId || (areKnown && !joined.length) ? 'schedule' : 'audience';
  const isEnough = filledIn !== undefined || step >= steps.findIndex(other => other.name === enough);

  useEffect(() => {
    if (isTouched && !filledIn) unfinished.keep(written, step);
  }, [unfinished, written, step, isTouched, filledIn]);
  useEffect(() => {
    let isWanted = begun !== undefined;
    if (isWanted) {
      void unfinished.readCover().then(cover => isWanted && cover && setWritten(last => ({ ...last, cover })));
    }
    return () => {
      isWanted = false;
    };
  }, [unfinished, begun]);

  function beginAnew() {
    unfinished.clear();
    setBegun(undefined);
    setWritten(emptyEventDraft());
    setTouched(false);
    setStep(0);
    setRefusal(undefined);
  }
  function change(changes: Partial<EventDraft>) {
    setWritten(last => ({ ...place(last), ...changes }));
    setTouched(true);
    setRefusal(undefined);
  }
  async function leave() {
    const { leaveUnsaved: title, leaveUnsavedHint: body, leave: verb } = texts;
    // An event that nobody has planned before waits here for the next time.
    if (!filledIn || !isTouched || (await askToConfirm(shell, { title, body, verb, tone: 'danger' }))) onClose();
  }
  function goOn() {
    const issues = validateEventInput(toEventInput(draft, 'draft'));
    const issue = fields.map(field => issues.get(field)).find(Boolean);
    if (issue) setRefusal(failure(issue).error);
    else setStep(step + 1);
  }
  async function store(status: 'draft' | 'published') {
    setBusy(status);
    setRefusal(undefined);
    const answer = await storeEvent(draft, status);
    setBusy(undefined);
    if (!answer.ok) return setRefusal(answer.error);
    if (!filledIn) unfinished.clear();
    onCreated(answer.data);
    onClose();
  }
  function submit(event: SubmitEvent) {
    event.preventDefault();
    if (busy) return;
    if (isLast) void store('published');
    else goOn();
  }
  const title = t('wizard.title', { step: t(`wizard.step.${name}`) });
  return (
    <DialogFrame
      open
      label={title}
      className="communities-event-wizard events-wizard"
      dismissable={!busy}
      ignoresPressBeside={isTouched}
      // Or asked about, before it goes.
      keepsText
      onClose={() => void leave()}
    >
      <Form onSubmit={submit}>
        <small>{t('wizard.eyebrow')}</small>
        <h2>{title}</h2>
        <ol>
          {steps.map((other, index) => (
            <li key={other.name} data-done={index < step} aria-current={index === step ? 'step' : undefined}>
              {index < step ? (
                <button type="button" disabled={busy !== undefined} onClick={() => setStep(index)}>
                  {t(`wizard.step.${other.name}`)}
                </button>
              ) : (
                t(`wizard.step.${other.name}`)
              )}
            </li>
          ))}
        </ol>
        <div key={name} ref={step > 0 ? beginAtField : undefined}>
          <Fields draft={draft} onChange={change} />
        </div>
        {refusal && (
          <Notice tone="danger" icon="warning">
            {explain(refusal)}
          </Notice>
        )}
        <footer>
          <Button disabled={busy !== undefined || step === 0} onClick={() => setStep(step - 1)}>
            {t('wizard.back')}
          </Button>
          {isLast && (
            <Button busy={busy === 'draft'} disabled={busy === 'published'} onClick={() => void store('draft')}>
              {t('wizard.saveDraft')}
            </Button>
          )}
          {isEnough && !isLast && (
            <Button
              busy={busy === 'published'}
              onClick={({ currentTarget: { form } }) => {
                // A time that can't be read stands there alone. What else is missing is said in words of its own.
                if (name !== 'schedule' || form?.checkValidity()) void store('published');
              }}
            >
              {t('wizard.publish')}
            </Button>
          )}
          <Button
            type="submit"
            kind="primary"
            busy={isLast && busy === 'published'}
            disabled={(busy !== undefined && !(isLast && busy === 'published')) || !draft.title.trim()}
            // "Publish" stands where "Continue" was: a double press still means the step before.
            onClick={event => isLast && event.detail > 1 && event.preventDefault()}
          >
            {t(isLast ? 'wizard.publish' : 'wizard.continue')}
          </Button>
        </footer>
      </Form>
      <aside>
        <header>
          <span>{t('wizard.preview')}</span>
          <IconButton icon="close" label={t('wizard.close')} size="s" disabled={!!busy} onClick={() => void leave()} />
        </header>
        <EventPreview draft={draft} />
        {begun && (
          <footer>
            <p>{t('wizard.continued')}</p>
            <Button size="s" icon="refresh" disabled={!!busy} onClick={beginAnew}>
              {t('wizard.startOver')}
            </Button>
          </footer>
        )}
      </aside>
    </DialogFrame>
  );
}
