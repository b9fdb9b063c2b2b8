import { useEffect, useState } from 'react';
import { isUnclear, keepRequestId } from '#core/backend/keepRequestId.ts';
import { isSame } from '#core/values/isSame.ts';
import { mergeThreeWay } from '#core/values/mergeThreeWay.ts';
import { done, failure, type ServiceError, type ServiceResult } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { OwnerSectionProps } from '../../owner/ownerSections.ts';
import { unsavedWork } from '../../unsaved/unsavedWork.ts';
import { useUnsavedWork } from '../../unsaved/useUnsavedWork.ts';
import { type AdCampaign, type AdCampaignDraft, campaignDraft } from '../campaign.ts';
import { campaignService } from '../parts/campaignService.ts';

/** An amount says little without what it is for. */
const budget = ['budgetMinor', 'budgetMode'];

interface Options extends Pick<OwnerSectionProps, 'onWork'> {
  organizationId: string;
  /** As it is stored. Null for a new one. */
  campaign: AdCampaign | null;
  begin(): AdCampaignDraft;
  onSaved(campaign: AdCampaign): void;
}

/** A campaign under somebody's hands, until it is stored. */
export function useCampaignDraft({ organizationId, campaign, begin, onWork, onSaved }: Options) {
  const unsaved = useShell().use(unsavedWork);
  const [first] = useState(() => (campaign ? campaignDraft(campaign, 'campaign') : begin()));
  /** The last draft that reached the backend: only the submission of it may have failed. */
  const [stored, setStored] = useState({ draft: first, campaign });
  // What was typed before somebody else has changed the campaign would undo that.
  const workId = stored.campaign ? `${stored.campaign.id} ${stored.campaign.updatedAt}` : `${organizationId} campaign`;
  const [draft, setDraft] = useState(() => unsaved.read<AdCampaignDraft>(workId) ?? first);
  const isDirty = draft !== stored.draft;
  useUnsavedWork(workId, isDirty ? draft : undefined);
  /** The first draft of a new campaign, of which nobody knows whether it has arrived. */
  const [sent, setSent] = useState<AdCampaignDraft>();
  const [trySave] = useState(keepRequestId);
  const [trySubmit] = useState(keepRequestId);
  const [isBusy, setBusy] = useState(false);
  const [refusal, setRefusal] = useState<ServiceError>();

  useEffect(() => onWork({ dirty: isDirty }), [onWork, isDirty]);
  useEffect(() => () => onWork({ dirty: false, pending: false }), [onWork]);

  async function store(id: string | null, wanted: AdCampaignDraft): Promise<ServiceResult<AdCampaign>> {
    const answer = await trySave(JSON.stringify([id, wanted]), requestId =>
      campaignService.save(organizationId, id, wanted, requestId),
    );
    if (answer.ok) {
      setStored({ draft: wanted, campaign: answer.data });
      setDraft(wanted);
    }
    if (id === null) setSent(isUnclear(answer, sent !== undefined) ? wanted : undefined);
    return answer;
  }
  async function save(): Promise<ServiceResult<AdCampaign>> {
    const { id = null } = stored.campaign ?? {};
    if (id !== null) return change(id);
    if (!sent || sent === draft) return store(null, draft);
    // It may be there already. Asked for again just as it was, it tells its id, and there is no second one.
    const first = await store(null, sent);
    return first.ok ? store(first.data.id, draft) : first;
  }
  /** A campaign is stored as a whole: what the person hasn't touched stays as a colleague has left it meanwhile. */
  async function change(id: string): Promise<ServiceResult<AdCampaign>> {
    const all = await campaignService.list(organizationId);
    if (!all.ok) return all;
    const now = all.data.campaigns.find(one => one.id === id);
    if (!now) return store(id, draft);
    const latest = campaignDraft(now, 'campaign');
    return store(id, mergeThreeWay(stored.draft, draft, latest, true, budget).merged);
  }
  /** Nobody hands in what a colleague has written since they read it: that has to stand before them first. */
  async function readAgain(known: AdCampaign): Promise<ServiceResult> {
    const all = await campaignService.list(organizationId);
    if (!all.ok) return all;
    const now = all.data.campaigns.find(({ id }) => id === known.id) ?? known;
    const latest = campaignDraft(now, 'campaign');
    if ([draft, campaignDraft(known, 'campaign')].some(seen => isSame(seen, latest))) return done;
    setStored({ draft: latest, campaign: now });
    setDraft(mergeThreeWay(stored.draft, draft, latest, true, budget).merged);
    return failure('CAMPAIGN_CONFLICT');
  }
  async function submit(): Promise<ServiceResult<AdCampaign>> {
    const read = stored.campaign ? await readAgain(stored.campaign) : done;
    if (!read.ok) return read;
    const saved =
      stored.draft === draft && stored.campaign ? { ok: true as const, data: stored.campaign } : await save();
    if (!saved.ok) return saved;
    const { id } = saved.data;
    return trySubmit(id, requestId => campaignService.act(organizationId, id, 'submit', requestId));
  }
  async function run(work: typeof save): Promise<void> {
    if (isBusy) return;
    setBusy(true);
    setRefusal(undefined);
    onWork({ pending: true });
    const answer = await work();
    onWork({ pending: false });
    setBusy(false);
    if (!answer.ok) return setRefusal(answer.error);
    onWork({ dirty: false });
    onSaved(answer.data);
  }
  return {
    draft,
    isBusy,
    refusal,
    isDirty,
    change(changes: Partial<AdCampaignDraft>) {
      setRefusal(undefined);
      setDraft({ ...draft, ...changes });
    },
    save: () => void run(save),
    submit: () => void run(submit),
  };
}
