import type { LocalizedLegalTexts } from './localizedLegalTexts.ts';

export const legalTextsEn: LocalizedLegalTexts = {
  pledge: `## Our community pledge

We make Corvela together, and everybody here promises this.

1. **Respect.** I treat people as if we sat face to face.
2. **Safety.** I threaten, frighten and target nobody.
3. **Equality.** I shut nobody out for their origin, faith, gender, orientation or disability.
4. **Consent.** When someone says no, I stop.
5. **Privacy.** What people trust me with stays with me.
6. **Protecting children.** I never stay silent about anything that harms a child.
7. **Honesty.** I don’t pretend to be somebody else, or spread what I know is false.
8. **Credit.** I name the people whose work I share.
9. **Room for others.** I don’t drown a conversation, and I let others speak.
10. **Responsibility.** When I get something wrong, I say so and put it right.
11. **Solidarity.** I notice who needs help, and report it when that’s what it takes.`,

  guidelines: `## Zero tolerance

These prohibitions hold everywhere: in profiles, messages, voice rooms, streams and the names of communities.

| No. | Prohibited | What it covers |
|---|---|---|
| 1 | Child abuse | Any sexual content, grooming or encouragement |
| 2 | Threats of violence | Threats against people or groups, and calls for violence |
| 3 | Hate speech | Dehumanising or shutting people out for who they are |
| 4 | Intimate content without consent | Real or generated pictures and recordings |
| 5 | Terrorism | Organising, praising or funding it |
| 6 | Trafficking and exploitation | Arranging, advertising or forcing it |

**Sanctions** come without a warning:
- the content is removed
- the account is closed
- new accounts of the same person are blocked
- the authorities are told where that is called for

**Measures** are on the side of those who were harmed:
- their reports are looked at first
- whoever reports stays unnamed
- evidence is kept only as far as it is needed
- places that offer help are shown

## Moderation with the help of AI

**Principle:** People decide about people’s accounts. Automatic systems only suggest what to look at first.

**Shadow mode:** Automatic review runs for measurement only at the moment; by itself it removes nothing and punishes nobody.

**Legal basis:** The review rests on the legitimate interest in people’s safety. You can object to an outcome that rests on automatic analysis alone.`,

  privacy: `## Automatic content scanning

Pictures and links uploaded to public places may be scanned to see whether they match known harmful content. The text of private messages is not scanned.

Whoever provides the scanning **never receives** your name, your email address, your conversations or your list of friends.

Without a match, no result is kept. With one, the evidence is kept until the review and any appeal are over, for 180 days at most, unless the law demands longer.`,
};
