import { fireEvent, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleMessage } from '#chat/history/sampleMessage.ts';
import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { defaultTextSettings } from '#communities/records/communityTypeSettings.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { directConversations } from '#direct/conversations/directConversations.ts';
import { business_product_revisions } from '#local/backend/modules/business/products.ts';
import { channel_message_products } from '#local/backend/modules/business/sharedProducts.ts';
import { messages } from '#local/backend/modules/chat/messages.ts';
import { direct_messages } from '#local/backend/modules/direct/conversations.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { steadyId } from '#local/backend/world/steadyId.ts';
import { friendService } from '#people/relations/friendService.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { feature as business } from '../business.feature.ts';
import { productService } from '../product/productService.ts';
import type { PublishedProduct } from '../product/publishedProduct.ts';
import { SharedProduct } from './chat/SharedProduct.tsx';
import { ProductShareDialog } from './ProductShareDialog.tsx';

const world = openSmallWorld({ signedIn: 'ada', each: true });
const target = { businessSlug: 'atolye-isik', productSlug: 'fener', variantId: null, countryCode: null };

beforeEach(() => addWorkshop(world.db));

async function share(note: string, variantId: string | null = null, community?: WorkspaceCommunity) {
  const onClose = vi.fn();
  const product = dataOf(await productService.getPublishedProduct(target)) as PublishedProduct;
  const rendered = renderInShell(
    <ProductShareDialog
      product={product}
      latest={createStore(product)}
      target={{ ...target, variantId }}
      onOutdated={vi.fn()}
      onClose={onClose}
    />,
    [],
    smallPeople.ada.id,
  );
  if (community) rendered.shell.use(communityStore).addCommunity(community);
  fireEvent.click(screen.getByRole('radio', { name: 'Share in a Corvela community' }));
  fireEvent.click(await screen.findByRole('radio', { name: /#general/ }));
  fireEvent.change(screen.getByRole('textbox', { name: /Add a note/ }), { target: { value: note } });
  const send = screen.getByRole('button', { name: 'Send community share' });
  await vi.waitFor(() => expect(send).toHaveProperty('disabled', note.length > 250));
  fireEvent.click(send);
  return { ...rendered, onClose };
}
const said = () =>
  world
    .db(messages)
    .where({})
    .map(({ body }) => body);

test('whoever isn’t told whether it arrived sends the very same again, and it is there once', async () => {
  const mend = world.trouble.refuse('rpc/send_business_product_community_message_v1', 503);
  const { onClose } = await share('For the porch');
  await screen.findByText(/was not confirmed/);
  expect(screen.getByRole('textbox', { name: /Add a note/ })).toMatchObject({ value: 'For the porch', disabled: true });
  mend();
  fireEvent.click(screen.getByRole('button', { name: 'Retry the same community share' }));
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(said()).toEqual(['For the porch']);
});

/** A person with a friend to whom they haven't written yet. */
async function openWithFriend() {
  const { ada, ben } = smallPeople;
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  const product = dataOf(await productService.getPublishedProduct(target)) as PublishedProduct;
  const { shell } = renderInShell(<DialogLayer />, [], ada.id);
  const props = { product, latest: createStore(product), target, onOutdated: vi.fn() };
  const open = () => shell.dialogs.open(async () => ProductShareDialog, props);
  const isClosed = () => vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  const send = async (way: string, whom: RegExp, verb: string) => {
    await shell.use(friendService).refresh();
    await shell.use(directConversations).refresh();
    open();
    fireEvent.click(await screen.findByRole('radio', { name: way }));
    fireEvent.click(await screen.findByRole('radio', { name: whom }));
    fireEvent.click(screen.getByRole('button', { name: verb }));
  };
  return {
    open,
    isClosed,
    shareWithBen: () => send('Share in a Corvela message', /Ben/, 'Send message'),
    shareInGeneral: () => send('Share in a Corvela community', /#general/, 'Send community share'),
    async close() {
      fireEvent.click(screen.getByRole('button', { name: 'Cancel' }));
      await isClosed();
    },
  };
}

test.each(['shares it anew', 'sends it once more'])(
  'whoever writes to a friend for the first time, isn’t told whether it arrived and %s has sent it once',
  async next => {
    const { open, close, isClosed, shareWithBen } = await openWithFriend();
    const mend = world.trouble.loseReply('rpc/send_business_product_message_v1');
    await shareWithBen();
    await screen.findByText(/could not be confirmed/);
    mend();
    await close();
    if (next === 'shares it anew') await shareWithBen();
    else {
      open();
      fireEvent.click(await screen.findByRole('button', { name: 'Retry previous message' }));
    }
    await isClosed();
    expect(world.db(direct_messages).where({})).toHaveLength(1);
  },
);

test('whoever sends the product to a friend in between still shares it in a channel only once', async () => {
  const { open, close, isClosed, shareWithBen, shareInGeneral } = await openWithFriend();
  const mend = world.trouble.loseReply('rpc/send_business_product_community_message_v1');
  await shareInGeneral();
  await screen.findByText(/was not confirmed/);
  mend();
  await close();
  await shareWithBen();
  await isClosed();
  open();
  fireEvent.click(await screen.findByRole('button', { name: 'Retry the same community share' }));
  await isClosed();
  expect(said()).toEqual(['']);
});

test('the product stands below what was said, and opens from there', async () => {
  const { onClose, unmount } = await share('');
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
  unmount();
  const [{ id, body } = { id: '', body: '' }] = world.db(messages).where({});
  const { shell } = renderInShell(
    <SharedProduct message={sampleMessage(1, { id, body })} isDirect={false} />,
    [business],
    smallPeople.ada.id,
  );
  const card = await screen.findByRole('article', { name: /Shared product: Desk lamp/ });
  within(card).getByText(/₺1,290/);
  const mend = world.trouble.refuse('rpc/get_business_product_community_references_v1', 503);
  fireEvent.click(within(card).getByRole('button', { name: /^Open Desk lamp/ }));
  await within(card).findByText('The product could not be opened. Try again.');
  mend();
  fireEvent.click(within(card).getByText('View product'));
  await vi.waitFor(() =>
    expect(shell.navigation.getSnapshot()).toMatchObject({ target: { productSlug: 'fener' }, isFromOutside: true }),
  );
});

test('a product opens with no other variant when the shared one is gone', async () => {
  const { id, content } = world.db(business_product_revisions).need(steadyId('revision fener'));
  const [first, shared, ...others] = content.variants;
  const { onClose, unmount } = await share('Order this one', shared!.id);
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
  unmount();
  world.db(business_product_revisions).update({ id }, { content: { ...content, variants: [first!, ...others] } });
  const message = sampleMessage(1, { id: world.db(messages).where({})[0]!.id });
  const { shell } = renderInShell(<SharedProduct message={message} isDirect={false} />, [business], smallPeople.ada.id);
  fireEvent.click(await screen.findByRole('button', { name: /^Open Desk lamp/ }));
  await vi.waitFor(() => expect(shell.navigation.getSnapshot()).toMatchObject({ target: { variantId: shared!.id } }));
});

test('a note that is longer than the community allows is marked before it is sent', async () => {
  const typeSettings = { ...defaultTextSettings, maxMessageLength: 250 };
  await share('x'.repeat(251), null, sampleCommunity({ id: small.community, typeSettings }));
  await screen.findByText('Too long: 251 / 250 characters');
});

test('whoever has come for a variant that is gone shares the product as it is offered', async () => {
  const { onClose } = await share('Still nice', crypto.randomUUID());
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(said()).toEqual(['Still nice']);
  screen.getByText('From ₺1,290');
  // Nor does another variant take its place.
  expect(world.db(channel_message_products).where({})).toMatchObject([{ target: { variantId: null } }]);
});

test('a picture without words says nothing of products, also when nobody can ask for them', async () => {
  world.trouble.refuse('rpc/get_business_product_community_references_v1', 503);
  const picture = { type: 'image', url: '/one.png', alt: '' } as WorkspaceAttachment;
  const wordless = { body: '', attachments: [picture] };
  renderInShell(
    <>
      <SharedProduct message={sampleMessage(1, { id: crypto.randomUUID(), ...wordless })} isDirect={false} />
      <SharedProduct message={sampleMessage(2, { id: crypto.randomUUID(), body: '' })} isDirect={false} />
    </>,
    [],
    smallPeople.ada.id,
  );
  expect(await screen.findAllByText(/Shared products could not be loaded/)).toHaveLength(1);
});
