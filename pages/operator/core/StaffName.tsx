import { useMember } from '#people/members/useMember.ts';

/** Until the name is known, or when the account is gone, the beginning of the id says who it was. */
export const StaffName = ({ userId }: { userId: string }) => (
  <bdi>{useMember(userId)?.displayName ?? userId.slice(0, 8)}</bdi>
);
