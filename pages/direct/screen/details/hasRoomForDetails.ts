import { followMedia } from '#ui/layout/followMedia.ts';

/** For list, conversation and details side by side. */
export const hasRoomForDetails = followMedia('(width >= 1280px)');
