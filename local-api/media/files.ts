import type { Db } from '../database/database.ts';

/*
  Files are stored in the database, so that a file and the records that refer to it are saved in one transaction. With
  a database in memory, no files are left on the disk.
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
