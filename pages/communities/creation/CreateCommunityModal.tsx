import { type SubmitEvent, useEffect, useEffectEvent, useId, useMemo, useState } from 'react';
import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { inspectPublicSlug } from '#core/identifiers/publicIdentifier.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { explainCode } from '#i18n/translation/explainCode.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { accountCenterAction } from '#shell/notices/accountCenterAction.ts';
import { RegionalAgeVerificationAction } from '#shell/notices/RegionalAgeVerificationAction.tsx';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { StepBar } from '#ui/data/StepBar.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { type SlugState, usePublicSlugAvailability } from '../addresses/usePublicSlugAvailability.ts';
import type { CreateCommunitySubmission } from '../community/communityActions.ts';
import { communityKinds } from '../records/communityKind.ts';
import { isForAccountCenter } from '../secret/secretCommunityStanding.ts';
import { AccessStep } from './wizard/AccessStep.tsx';
import { CommunityPreview } from './wizard/CommunityPreview.tsx';
import {
  type CommunityDraft,
  emptyCommunityDraft,
  validateCommunityIdentity,
  withKind,
} from './wizard/communityDraft.ts';
import { IdentityStep } from './wizard/IdentityStep.tsx';
import { KindStep } from './wizard/KindStep.tsx';
import './CreateCommunityModal.css';

interface CreateCommunityModalProps {
  /** Something was written that would be lost. */
  onClose(isUnfinished: boolean): void;
  onSubmit(submission: CreateCommunitySubmission): Promise<ServiceResult>;
}

const labels = {
  kind: 'communityCreate.stepType',
  identity: 'communityCreate.stepIdentity',
  access: 'communityCreate.stepAccess',
} as const;
const allSteps = ['kind', 'identity', 'access'] as const;
/** Nobody is asked where there is one answer. */
const steps = communityKinds.filter(isCommunityKindEnabled).length > 1 ? allSteps : allSteps.slice(1);

export function CreateCommunityModal({ onClose, onSubmit }: CreateCommunityModalProps) {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const explain = useCoreSocialError();
  const form = useId();
  const [step, setStep] = useState(0);
  const name = steps[step]!;
  const [hasMoved, setMoved] = useState(false);
  const [draft, setDraft] = useState<CommunityDraft>(emptyCommunityDraft);
  const [logoFault, setLogoFault] = useState<string>();
  const [refusal, setRefusal] = useState<{ text: string; code?: string | undefined; during?: SlugState }>();
  const [isSecretAllowed, setSecretAllowed] = useState(false);
  const [isConfirmed, setConfirmed] = useState(false);
  const [isSaving, setSaving] = useState(false);
  // One id for all tries: what was founded by a try whose answer got lost isn't founded again.
  const [creationRequestId] = useState(() => crypto.randomUUID());
  const address = usePublicSlugAvailability(draft.address);
  const { logo } = draft;
  const logoUrl = useMemo(() => logo && URL.createObjectURL(logo), [logo]);
  useEffect(() => () => URL.revokeObjectURL(logoUrl ?? ''), [logoUrl]);

  function change(next: CommunityDraft) {
    setDraft(next);
    setRefusal(undefined);
  }
  function changeLogo(logo: File | undefined, fault?: string) {
    setDraft(current => ({ ...current, logo }));
    setLogoFault(fault);
    setRefusal(undefined);
  }
  const leave = () => onClose(Boolean(draft.name.trim() || draft.description.trim() || logo));
  function goTo(next: number) {
    setRefusal(undefined);
    setStep(next);
    setMoved(true);
  }
  function goOn() {
    const fault = name === 'identity' ? validateCommunityIdentity(draft, address.state) : undefined;
    if (!fault) return goTo(step + 1);
    if (address.state === 'UNKNOWN' || address.state === 'RATE_LIMITED') address.askAgain();
    setRefusal({
      text: fault.namespace === 'community' ? t(fault.key) : tCommon(fault.key),
      ...(fault.key === 'address.checking' && { during: address.state }),
    });
  }
  // Whoever pressed before the address was checked goes on as soon as it is.
  const isAwaited = refusal?.during === 'CHECKING';
  const goOnNow = useEffectEvent(goOn);
  useEffect(() => {
    if (isAwaited && address.state !== 'CHECKING') goOnNow();
  }, [isAwaited, address.state]);

  async function create() {
    setSaving(true);
    setRefusal(undefined);
    const { kind, visibility, joinPolicy, publicReadEnabled, templateId, logo: iconFile } = draft;
    const answer = await onSubmit({
      creationRequestId,
      kind,
      name: draft.name.trim().replaceAll(/\s+/g, ' '),
      visibility,
      publicReadEnabled: visibility === 'public' && publicReadEnabled,
      joinPolicy: visibility === 'public' ? joinPolicy : 'open',
      templateId,
      iconFile,
      ...(draft.description.trim() && { description: draft.description.trim() }),
      ...(draft.address.trim() && { requestedSlug: inspectPublicSlug(draft.address, 'COMMUNITY_SLUG').normalized }),
    });
    setSaving(false);
    if (answer.ok) return onClose(false);
    const { code } = answer.error;
    // It was free when the person chose it.
    if (code === 'SLUG_TAKEN') address.askAgain();
    const reason = /^COMMUNITY_(CREATE|TEMPLATE)_FAILED$/.test(code) ? 'FAILED' : code;
    setRefusal({ text: explainCode(reason, locale, 'creation.error') ?? explain(answer.error), code });
  }
  const isLast = step === steps.length - 1;
  function submit(event: SubmitEvent) {
    event.preventDefault();
    if (isLast) void create();
    else goOn();
  }
  const isRefused = refusal && !isAwaited && (!refusal.during || refusal.during === address.state);
  const isAllowed = draft.visibility !== 'secret' || isSecretAllowed;
  return (
    <Dialog
      open
      size="l"
      className="communities-wizard"
      kicker={`${tCommon(labels[name])} · ${t('wizard.progress', { current: step + 1, total: steps.length })}`}
      title={name === 'kind' ? tCommon('communityCreate.title') : t(`wizard.${name}`)}
      description={name === 'kind' ? tCommon('communityCreate.subtitle') : t(`wizard.${name}Hint`)}
      dismissable={!isSaving}
      onClose={leave}
      actions={
        <>
          {isLast && (
            <Checkbox label={t('wizard.confirm')} checked={isConfirmed} disabled={isSaving} onChange={setConfirmed} />
          )}
          <Button disabled={isSaving} onClick={() => (step ? goTo(step - 1) : leave())}>
            {tCommon(step ? 'action.back' : 'action.cancel')}
          </Button>
          {isLast ? (
            <Button
              type="submit"
              form={form}
              kind="primary"
              icon="plus"
              disabled={!isConfirmed || !isAllowed}
              busy={isSaving}
            >
              {isSaving ? t('channel.creating') : t(`wizard.create.${draft.kind}`)}
            </Button>
          ) : (
            <Button type="submit" form={form} kind="primary" busy={isAwaited}>
              {tCommon(name === 'kind' ? 'action.continue' : 'action.next')}
            </Button>
          )}
        </>
      }
    >
      <StepBar value={step + 1} max={steps.length} label={tCommon('communityCreate.progress')} />
      {isRefused && refusal.code === 'REGIONAL_SAFETY_DENIED' && <RegionalAgeVerificationAction />}
      {isRefused && refusal.code !== 'REGIONAL_SAFETY_DENIED' && (
        <Notice tone="danger" action={isForAccountCenter(refusal.code) ? accountCenterAction() : undefined}>
          {refusal.text}
        </Notice>
      )}
      <Form id={form} className="communities-wizard-page" onSubmit={submit}>
        <div key={step} ref={hasMoved ? beginAtChoice : undefined}>
          {name === 'kind' && <KindStep kind={draft.kind} onChange={kind => change(withKind(draft, kind))} />}
          {name === 'identity' && (
            <IdentityStep
              draft={draft}
              address={address.state}
              logoUrl={logoUrl}
              logoFault={logoFault}
              onChange={change}
              onLogo={changeLogo}
            />
          )}
          {isLast && <AccessStep draft={draft} onChange={change} onSecretAllowed={setSecretAllowed} />}
        </div>
        <CommunityPreview draft={draft} logoUrl={logoUrl} />
      </Form>
    </Dialog>
  );
}

/**
 * The button that led to the step is another one now, and may not be pressed yet. Not for the first step: the dialog
 * has to find the focus where it returns to.
 */
const beginAtChoice = (step: HTMLElement | null) =>
  step?.querySelector<HTMLElement>('[role="radio"][aria-checked="true"]')?.focus();
