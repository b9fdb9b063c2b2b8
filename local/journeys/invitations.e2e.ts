/*
 * Leads two people through inviting, joining and leaving a community. Ada owns it and hands out
 * invitations, Cem receives them, and each uses an application of their own against one backend.
 * What they do goes through the screens, while the backend's tables are changed directly to bring
 * about what would else take time or another person, and are read to see what really happened. The
 * tests build on each other: the rule, the invitations, the friendship, the visibility and even
 * open dialogs carry over, so they can't be reordered or run singly.
 */
import { expect, test } from 'vitest';
import { users } from '../backend/core/accountTables.ts';
import { unchecked_accounts } from '../backend/modules/account/eligibility.ts';
import { communities, community_members } from '../backend/modules/communities/communities.ts';
import { community_invites } from '../backend/modules/communities/invites.ts';
import { community_rules } from '../backend/modules/communities/settings.ts';
import { direct_messages } from '../backend/modules/direct/conversations.ts';
import { friendshipOf, friendships } from '../backend/modules/people/relations.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { signInByHand } from './account.ts';
import { channelEntry, manage } from './community.ts';
import { enterChannel, read, say } from './conversation.ts';
import { journey } from './journey.ts';

/**
 * Nobody is signed in at the start, because the first test opens an invitation before that.
 */
const { ada, cem, backend } = await journey({ people: ['ada', 'cem'], signedIn: false });

const membership = { community_id: small.community, user_id: smallPeople.cem.id };
/**
 * Asks the backend's table, so it tells whether Cem is a member whatever his page shows.
 */
const isInside = () => backend.db(community_members).has(membership);
const join = () => cem.page.getByRole('button', { name: 'Join community' });
const accept = () => cem.page.getByRole('checkbox', { name: 'I accept these rules.' });

async function beginInvitation({ page }: typeof ada) {
  await page.getByRole('button', { name: 'Channel options' }).click();
  await page.getByRole('menuitem', { name: 'Create invite' }).click();
}
async function openNotice({ page }: typeof ada, title: RegExp) {
  await page.locator('.shell-bell').getByRole('button').click();
  await page.getByRole('dialog', { name: 'Notifications' }).getByRole('button', { name: title }).click();
}

async function askToLeave({ page }: typeof ada) {
  await page.getByRole('button', { name: 'Open Small world' }).last().click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Leave community' }).click();
}

test('a link opened before signing in leads into the community, once its rules are accepted as they stand', async () => {
  const rule = { community_id: small.community, title: 'Be kind', body: 'To everybody.', position: 0, required: true };
  // A private community with a required rule: Cem needs the invitation to get in, and then has to
  // accept.
  backend.db(communities).update({ id: small.community }, { visibility: 'private', rules_enabled: true });
  backend.db(community_rules).insert(rule);
  await signInByHand(ada, smallPeople.ada.email, smallPeople.ada.password);
  await enterChannel(ada);
  await beginInvitation(ada);
  await ada.page.getByRole('button', { name: 'Copy link' }).press('Enter');
  await ada.page.getByRole('button', { name: 'Copied' }).waitFor();
  // The link is read from the dialog's text, so the test doesn't depend on the clipboard.
  const link = await ada.page.getByRole('region', { name: 'Invite link' }).getByRole('status').innerText();
  await ada.page.keyboard.press('Escape');

  // Cem is signed out here. The application has to keep the invitation through the sign-in and
  // return to it by itself, as no later step opens the link again.
  await cem.desktop.openUrl(link);
  await cem.page.getByText(/^Your invitation to .+ is kept/).waitFor();
  await signInByHand(cem, smallPeople.cem.email, smallPeople.cem.password);
  await cem.page.getByText('To everybody.').waitFor();
  expect(await join().isDisabled()).toBe(true);
  // The key goes to whatever has the focus. The button to join can be clicked next only if that
  // was the checkbox.
  await cem.page.keyboard.press('Space');
  // The rule changes between accepting and joining. Acceptance holds for the text that was shown,
  // so the attempt must bring up the new text, clear the checkbox and leave Cem outside.
  backend.db(community_rules).update({ title: 'Be kind' }, { body: 'To everybody, always.' });
  await join().click();
  await cem.page.getByText('The rules have just changed.').waitFor();
  await cem.page.getByText('To everybody, always.').waitFor();
  expect([await accept().isChecked(), isInside()]).toEqual([false, false]);
  await accept().click();
  await join().click();
  await channelEntry(cem, 'general').click();
  await say(cem, 'Hello from Cem');
  // The message arriving at Ada's shows that the membership works for both sides, not just on
  // Cem's screen.
  await read(ada, 'Hello from Cem');
});

test('members leave when they like; the owner is told what to do first', async () => {
  await askToLeave(cem);
  await cem.page.getByText('You’ll need a new invitation').waitFor();
  await cem.page.getByRole('button', { name: 'Leave', exact: true }).click();
  await expect.poll(isInside).toBe(false);
  await cem.page.getByRole('button', { name: 'Open Small world' }).first().waitFor({ state: 'detached' });
  await cem.restart();
  // `count` doesn't wait, and would also give 0 on a page that is still loading. Waiting for this
  // button first makes the 0 below mean that the community is gone.
  await cem.page.getByRole('button', { name: 'I have an invitation' }).waitFor();
  expect(await cem.page.getByRole('button', { name: 'Open Small world' }).count()).toBe(0);
  await askToLeave(ada);
  await ada.page.getByText('You own this community.').waitFor();
  expect(await ada.page.getByRole('button', { name: 'Leave', exact: true }).count()).toBe(0);
});

test('friends are invited without moving under the pointer, and find the way in once among their messages', async () => {
  // Puts the friendship in place directly, so that Ada's dialog has a friend to propose.
  backend.db(friendships).insert(friendshipOf(smallPeople.ada.id, smallPeople.cem.id));
  await ada.page.keyboard.press('Escape');
  await beginInvitation(ada);
  const friends = ada.page.getByRole('region', { name: 'Invite a friend' });
  await friends.getByRole('button', { name: 'Send invitation' }).hover();
  // Measured with the pointer already on the button. The same box afterwards shows that the region
  // neither moved nor grew when the label became `Sent`.
  const place = await friends.boundingBox();
  // The second click of the pair must not send another invitation; the count of messages below
  // expects one.
  await friends.getByRole('button', { name: 'Send invitation' }).dblclick();
  await friends.getByRole('button', { name: 'Sent' }).waitFor();
  expect(await friends.boundingBox()).toEqual(place);
  await ada.page.getByRole('button', { name: 'Copy link' }).click();
  const copied = ada.page.getByRole('button', { name: 'Copied' });
  // The label has changed under the pointer, and the button must still lie there.
  expect(await copied.evaluate(button => button.matches(':hover'))).toBe(true);
  // A point near the left edge, outside the dialog, which closes it.
  await ada.page.mouse.click(4, 300);
  await friends.waitFor({ state: 'detached' });
  expect(backend.db(direct_messages).where({ author_id: smallPeople.ada.id })).toHaveLength(1);
  const name = 'Friends of the small night sky above the harbour';
  // The community is renamed after the message was sent. The notice still has the old name, while
  // the card must show the present one.
  backend.db(communities).update({ id: small.community }, { name });
  await openNotice(cem, /Join Small world on Corvela/);
  const card = cem.page.getByRole('article');
  const title = card.getByText(name);
  // The difference is 0 if the text fits. A text 300 wide in a box of 240 would give 60, so a long
  // name has to wrap and not be cut off.
  expect(await title.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);
  backend.db(communities).update({ id: small.community }, { name: 'Small world' });
  await card.getByRole('button', { name: 'Join community' }).click();
  await cem.page.getByText('To everybody, always.').waitFor();
  // Cem looks at the rules but doesn't join, so he is still outside for the next test.
  await cem.page.keyboard.press('Escape');
});

test('an invitation that doesn’t work says why, and takes another one', async () => {
  const invites = backend.db(community_invites);
  // Relies on the invitations made by the tests before, and takes the first.
  const [invite] = invites.where({ community_id: small.community });
  const { id, code } = invite!;
  const past = '2020-01-01T00:00:00Z';
  await cem.desktop.openUrl('zuvan://invite/no-such-code');
  const field = cem.page.getByLabel('Invite link or code');
  await cem.page.getByText('This invitation doesn’t exist').waitFor();
  // The changes pile up, as none is undone between the rounds. In the last one the invitation is
  // used up, expired and withdrawn at once, so the order also says which reason comes first:
  // withdrawal before expiry, expiry before the number of uses.
  for (const [changes, words] of [
    [{ uses: 10, max_uses: 10 }, 'This invitation is used up'],
    [{ expires_at: past }, 'This invitation has expired.'],
    [{ revoked_at: past }, 'This invitation was withdrawn.'],
  ] as const) {
    invites.update({ id }, changes);
    // The code is the same in each round, so the field is emptied first to make entering it a
    // change.
    await field.fill('');
    await field.fill(code);
    await cem.page.getByText(words).waitFor();
  }
  invites.update({ id }, { uses: 0, expires_at: null, revoked_at: null });
  // The code has to be found within a sentence, in an address without a scheme and with an
  // exclamation mark right behind it.
  await field.fill(`Ada says: come to corvela.example/invite/${code}!`);
  await accept().click();
  const unchecked = backend.db(unchecked_accounts);
  // While Cem's account is listed here, joining leads to the Account Center and not into the
  // community. The entry is taken out again for the tests that follow.
  unchecked.insert({ user_id: smallPeople.cem.id });
  await join().click();
  await cem.page.getByRole('button', { name: 'Open Account Center' }).waitFor();
  unchecked.delete({ user_id: smallPeople.cem.id });

  await manage(ada, 'Invitations');
  const withdraw = ada.page.getByRole('button', { name: /^Revoke: / });
  await withdraw.first().waitFor();
  // Withdraws from the top until none is left. Waiting for the lower count, 2, 1 and 0 if there
  // were 3, keeps the next click from landing on a row that is about to go.
  for (let left = await withdraw.count(); left > 0; left--) {
    await withdraw.first().click();
    // The next one moves up under the pointer, so the question says which it is about.
    const question = ada.page.getByRole('alertdialog').filter({ hasText: /Joined: \d/ });
    await question.getByRole('button', { name: 'Revoke' }).click();
    await expect.poll(() => withdraw.count()).toBe(left - 1);
  }
  // Cem's page still shows the invitation as it was before. Joining must find out that it has been
  // withdrawn meanwhile.
  await join().click();
  await cem.page.getByText('This invitation was withdrawn').waitFor();
});

test('a secret community invites one person by name, who reads its warnings first', async () => {
  backend.db(communities).update({ id: small.community }, { visibility: 'secret' });
  await cem.page.keyboard.press('Escape');
  // The visibility was changed behind the page's back, so Ada's page is loaded anew before she
  // invites.
  await ada.page.reload();
  await enterChannel(ada);
  await beginInvitation(ada);
  await ada.page.getByLabel('Who do you want to invite?').fill('cem');
  await ada.page.keyboard.press('Enter');
  const link = ada.page.getByRole('region', { name: 'Invite link' });
  await link.getByRole('status').waitFor();
  // The same spot closed the dialog with the friends earlier. Here the link must stay, which the
  // end of the test checks.
  await ada.page.mouse.click(4, 300);
  backend.db(users).update({ id: smallPeople.cem.id }, { email_confirmed_at: null });
  await openNotice(cem, /Secret community/);
  await cem.page.getByText('Waiting for you to confirm').waitFor();
  // No step asks for the mail: opening the invitation with an unconfirmed address has to send it,
  // and just once.
  await expect.poll(() => backend.mails().length).toBe(1);
  // The link from the mail opens in the application while the invitation is on screen, and Cem
  // must be able to go on from there.
  await cem.desktop.openUrl(backend.mails()[0]!.link);
  await cem.page.getByText('Your account email is confirmed.').waitFor();
  await cem.page.getByRole('checkbox', { name: 'I’ve read these warnings.' }).click();
  await accept().click();
  await join().click();
  await cem.page.getByPlaceholder('Message #general').waitFor();
  // It wasn't copied yet, and can't be had again.
  expect(await link.count()).toBe(1);
});

test('whoever wants one link for everybody is led from the secret invitation to where it becomes possible', async () => {
  const { page } = ada;
  // A click beside the dialog has left the link open, so it takes the key to close it before the
  // next invitation can begin.
  await page.keyboard.press('Escape');
  await beginInvitation(ada);
  await page.getByRole('button', { name: 'Change visibility' }).click();
  const toPublic = page.getByRole('radio', { name: 'Public' });
  await toPublic.waitFor();
  const address = page.getByRole('dialog').getByRole('button', { name: 'Copy link' });
  // The radio button has been waited for, so the settings are there and the missing link isn't
  // just late. It must appear once the public visibility is saved, without the dialog being opened
  // again.
  expect(await address.count()).toBe(0);
  await toPublic.click();
  await page.getByRole('button', { name: 'Save changes' }).click();
  await address.waitFor();
  await page.keyboard.press('Escape');
  await beginInvitation(ada);
  await page.getByText('The link works for 7 days, for up to 10 people.').waitFor();
});
