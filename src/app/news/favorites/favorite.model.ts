import { NewsPost } from '../news.model';

/** Something that the user has marked to find it again. */
export interface Favorite {
  readonly id: number;
  /** "post" is the only kind. */
  readonly favorite_obj_type: string;
  readonly favorite_obj_id: number;
  readonly favorite_obj?: NewsPost | null;
}
