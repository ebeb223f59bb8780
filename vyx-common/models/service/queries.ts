/** Who a screen is asked for, and where it is drawn. */
export interface ScreenQuery {
  audience?: string;
  maxMaturityRank?: number;
  platform?: string;
  /** The content version. */
  v?: number;
}

export interface SearchParams {
  q?: string;
  type?: string;
  genre?: string;
  year?: string | number;
  lang?: string;
  cursor?: string;
}

export interface PlaybackQuery {
  slotId?: string;
  platform?: string;
  ads?: string;
  adConsent?: string;
}

export interface ConsentQuery {
  textVersion: number;
  platform: string;
}
