import { PageImage } from '#ui/media/PageMedia.tsx';
import type { ChannelEmojiRecord } from '../channelEmojiService.ts';

/** An empty place for one that has no picture yet. */
export const EmojiPicture = ({ emoji: { imageUrl } }: { emoji: ChannelEmojiRecord }) =>
  imageUrl ? <PageImage src={imageUrl} alt="" width={30} height={30} /> : <i />;
