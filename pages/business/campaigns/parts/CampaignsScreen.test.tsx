import { fireEvent, screen, within } from '@testing-library/react';
import { useCallback, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { business_ad_campaigns } from '#local/backend/modules/business/adCampaigns.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { sampleNotification } from '#notifications/inbox/sampleNotifications.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { endSuddenly } from '../../unsaved/endSuddenly.ts';
import { CampaignsScreen } from './CampaignsScreen.tsx';
import { campaignService } from './campaignService.ts';

const world = openSmallWorld({ signedIn: 'ada', each: true });
const business = { organizationId: small.business, displayName: 'Small Kettles', publicSlug: 'small-kettles' };

let work = {};
function Section() {
  const [itemId, openItem] = useState<string>();
  const onWork = useCallback((next: object) => {
    work = { ...work, ...next };
  }, []);
  return (
    <CampaignsScreen
      business={business}
      role="organization_owner"
      onWork={onWork}
      itemId={itemId}
      openItem={openItem}
    />
  );
}
const show = () =>
  renderInShell(
    <>
      <Section />
      <DialogLayer />
    </>,
    [],
    smallPeople.ada.id,
  );
const write = (name: RegExp, value: string) => fireEvent.change(screen.getByLabelText(name), { target: { value } });
const press = async (name: string) => fireEvent.click(await screen.findByRole('button', { name }));

/** Somebody else does so, and the person is told of it. */
function approve(shell: Shell) {
  const { id: campaignId } = world.db(business_ad_campaigns).find({})!;
  world.db(business_ad_campaigns).update({ id: campaignId }, { status: 'approved' });
  const { organizationId } = business;
  const decision = { event: 'approved', campaign: 'Singing kettles', campaignId, organizationId } as const;
  shell.use(notificationCenter).add(sampleNotification({ localCopy: { kind: 'campaignReview', ...decision } }));
}

test('a plan is kept once, also when nobody hears that it was, and tells what is still missing', async () => {
  show();
  await press('Create campaign');
  await press('Continue');
  await screen.findByText('Give the campaign a name of two letters or more.');
  write(/^Name of the campaign/, 'Singing kettles');
  await press('Continue');
  await press('Continue');
  write(/^Amount in TRY/, '99,50');
  await press('Continue');
  await screen.findByText('Choose an amount from ₺100 to ₺1,000,000.');
  write(/^Amount in TRY/, '250,50');
  expect(work).toMatchObject({ dirty: true });

  const mend = world.trouble.loseReply('rpc/save_business_ad_campaign');
  await press('Save draft');
  await screen.findByRole('alert');
  mend();
  const calm = world.trouble.refuse('rpc/save_business_ad_campaign', 429);
  await press('Save draft');
  await screen.findByText(/^That was a lot at once/);
  calm();
  write(/^Amount in TRY/, '260,50');
  await press('Save draft');
  await screen.findByText('₺260.50, with tax ₺312.60');
  expect(work).toEqual({ dirty: false, pending: false });

  await press('Write a headline and a text.');
  await screen.findByLabelText(/^Headline/);
  await press('Save draft');
  await press('Archive');
  fireEvent.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Archive' }));
  await screen.findByText('Archived');
  await press('All campaigns');
  await screen.findByText('Singing kettles');
  expect(
    world
      .db(business_ad_campaigns)
      .where({})
      .map(({ status }) => status),
  ).toEqual(['archived']);
});

test('a campaign that was begun goes on after a sudden end, and one without a word is left without a question', async () => {
  const { unmount } = show();
  await press('Create campaign');
  await press('Cancel');
  await press('Create campaign');
  write(/^Name of the campaign/, 'Singing kettles');
  endSuddenly(unmount);
  show();
  await press('Create campaign');
  await screen.findByDisplayValue('Singing kettles');
  await press('Cancel');
  await press('Leave');
  await press('Create campaign');
  expect((await screen.findByLabelText<HTMLInputElement>(/^Name of the campaign/)).value).toBe('');
});

test('what was decided about a campaign shows as soon as somebody is told of it', async () => {
  const { shell } = show();
  await press('Create campaign');
  write(/^Name of the campaign/, 'Singing kettles');
  await press('Save draft');
  await screen.findByText('Draft');
  approve(shell);
  // After half a minute it would be read anyway.
  await screen.findByText('Approved', {}, { timeout: 25_000 });
});

test('what a colleague writes of a campaign meanwhile stays when somebody else stores the rest', async () => {
  show();
  await press('Create campaign');
  write(/^Name of the campaign/, 'Singing kettles');
  await press('Save draft');
  await press('Edit');
  const { id, draft } = world.db(business_ad_campaigns).find({})!;
  const creative = { ...draft.creative, headline: 'They sing.' };
  world.db(business_ad_campaigns).update({ id }, { draft: { ...draft, budgetMinor: 30_000, creative } });
  write(/^Name of the campaign/, 'Humming kettles');
  await press('Save draft');
  await screen.findByRole('heading', { name: 'Humming kettles' });
  expect(world.db(business_ad_campaigns).get(id)?.draft).toMatchObject({
    name: 'Humming kettles',
    budgetMinor: 30_000,
    creative: { headline: 'They sing.' },
  });
});

test('nobody hands in a budget that a colleague has written while they read another', async () => {
  show();
  await press('Create campaign');
  write(/^Name of the campaign/, 'Singing kettles');
  await press('Save draft');
  await press('Edit');
  const { id, draft } = world.db(business_ad_campaigns).find({})!;
  const creative = { ...draft.creative, headline: 'They sing.', body: 'All day.', cta: 'follow' } as const;
  const whole = { ...draft, objective: 'profile_visits', creative: { ...creative, mediaAssetId: id } } as const;
  const rewrite = (budgetMinor: number) =>
    world.db(business_ad_campaigns).update({ id }, { draft: { ...whole, budgetMinor } });
  rewrite(30_000);
  await press('Save draft');
  await press('Submit it for review.');
  await screen.findAllByText(/₺300/);
  rewrite(900_000);
  const act = vi.spyOn(campaignService, 'act');
  await press('Submit for review');
  await screen.findByText('This campaign has changed meanwhile. Have another look.');
  await screen.findAllByText(/₺9,000/);
  expect(act).not.toHaveBeenCalled();
  await press('Submit for review');
  await vi.waitFor(() => expect(act).toHaveBeenCalledOnce());
});

test('an approved campaign that something keeps from running isn’t called ready', async () => {
  const readiness = { obstacles: [], isReady: false };
  const find = vi.spyOn(campaignService, 'findReadiness').mockResolvedValue({ ok: true, data: readiness });
  const { shell } = show();
  await press('Create campaign');
  write(/^Name of the campaign/, 'Singing kettles');
  await press('Save draft');
  await screen.findByRole('button', { name: 'Archive' });
  approve(shell);
  await screen.findByText('Something still keeps it from running.');
  expect(screen.queryByText(/^It’s ready/)).toBeNull();
  find.mockRestore();
});

test('whoever is refused because a colleague was faster sees at once how the campaign stands', async () => {
  show();
  await press('Create campaign');
  write(/^Name of the campaign/, 'Singing kettles');
  await press('Save draft');
  await screen.findByRole('button', { name: 'Archive' });
  world.db(business_ad_campaigns).update({}, { status: 'archived' });
  await press('Archive');
  fireEvent.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Archive' }));
  // After half a minute it would be read anyway.
  await screen.findByText('Archived', {}, { timeout: 25_000 });
});
