import type { Db } from '../database/database.ts';

/*
  The files lie in the database, beside the records that speak of them: both are booked together or not
  at all, and a shop that lives in memory leaves nothing behind.
*/
function filesIn(db: Db): Db {
  db.exec('create table if not exists files (name text primary key, content blob not null)');
  return db;
}

export function putFile(db: Db, name: string, content: Buffer) {
  filesIn(db).prepare('insert into files (name, content) values (?, ?)').run(name, content);
}

export function getFile(db: Db, name: string): Buffer | undefined {
  const found = filesIn(db).prepare('select content from files where name = ?').get(name);
  return (found as { content: Buffer } | undefined)?.content;
}

export function removeFile(db: Db, name: string) {
  filesIn(db).prepare('delete from files where name = ?').run(name);
}
