/** For a popup that slides or fades away: taps and screen readers no longer reach it. Older browsers don't know `inert`. */
export const leaving = (shown: boolean) => ({ inert: !shown, 'aria-hidden': !shown })
